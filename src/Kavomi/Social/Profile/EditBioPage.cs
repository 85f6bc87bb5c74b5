/*
 * Edits the bio in a field of at most five typed lines and shows how many characters are left.
 * SaveChanges sends the text and, on success, writes it into the page arguments, with which
 * IsChanged compares the field.
 */
using Navigation.Args;
using Navigation.Core;
using Ravura.Results;

namespace UIManaging.Pages.EditProfile;

public sealed class EditBioPage : ProfileEditor<EditBioPageArgs>
{
    private const int MOST_LINES = 5;

    /// <summary>In the server's own words, whatever the user's language.</summary>
    private const string MODERATION_FAILED_ERROR = "This profile bio is inappropriate.";

    [Expected] private InputField _bioInputField = null!;
    [Expected] private Label _charactersCount = null!;

    public override PageId Id => PageId.EditBio;

    protected override bool IsChanged => _bioInputField.Text != OpenPageArgs.Bio;

    protected override string SavedMessage => Localization.BioChanged;

    protected override void OnInit(PageManager pageManager)
    {
        _bioInputField.OnValueChanged += _ => CountCharacters();
        // Four line breaks make five lines, so a further break becomes a space.
        _bioInputField.OnValidateInput = (text, _, letter) => letter == '\n' && text.AsSpan().Count('\n') >= MOST_LINES - 1 ? ' ' : letter;
    }

    protected override void OnDisplayStart(EditBioPageArgs args)
    {
        _bioInputField.SetTextWithoutNotify(args.Bio);
        // Called by hand, as the text was set without notification.
        CountCharacters();
        base.OnDisplayStart(args);
        _bioInputField.Select();
    }

    protected override async Task<Result> SaveChanges()
    {
        if (!IsChanged) return new SuccessResult();

        // Both are taken before the await, so that exactly the text that was sent is stored, in
        // the arguments it belongs to.
        var (args, bio) = (OpenPageArgs, _bioInputField.Text);
        var result = await LocalUser.SetProfileBio(bio);
        if (result.IsSuccess) args.Bio = bio;
        return result;
    }

    protected override string Explain(Result failure) =>
        failure.FailedWith(MODERATION_FAILED_ERROR) ? Localization.BioModerationError : base.Explain(failure);

    /// <summary>
    /// With a limit of 100 and 20 letters typed, it shows 80.
    /// </summary>
    private void CountCharacters() => _charactersCount.Text = $"{_bioInputField.CharacterLimit - _bioInputField.LetterCount}";
}
