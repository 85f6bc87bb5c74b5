using Ravura.Services.UserProfile;
using Ravura.VideoServer;
using UIManaging.Common.SearchPanel;
using UIManaging.Localization;
using UIManaging.SnackBarSystem;

namespace UIManaging.Common.InputFields;

/// <summary>Offers people to mention.</summary>
public sealed class MentionsPanel : TagPanel<Profile, SearchUserBaseItemView>
{
    private const float MESSAGE_SECONDS = 2f;

    [Inject] private ISocialRavura _ravura = null!;
    [Inject] private SnackBarHelper _snackBarHelper = null!;
    [Inject] private MentionsPanelLocalization _localization = null!;

    protected override char Sign => '@';

    protected override bool IsWordLetter(char letter) => char.IsLetterOrDigit(letter) || letter is '-' or '.' or '_' or '+';

    protected override async Task<Profile[]?> Find(string filter, CancellationToken token)
    {
        var result = await _ravura.GetProfiles(MOST_OFFERS, 0, filter, ProfileSorting.ByLevel, excludeMinors: false, token);
        return result.IsSuccess ? result.Profiles : null;
    }

    protected override void OnOffered(SearchUserBaseItemView view) => view.ProfileButtonClicked += Mention;

    private void Mention(Profile user)
    {
        var tag = RichInputFieldUtils.GetMentionBindingData(new Mention { GroupId = user.MainGroupId, Name = user.NickName });
        if (InputField.Text.Contains(tag.CodePoint)) _snackBarHelper.ShowInformationSnackBar(_localization.UserAlreadyMentionedSnackbarMessage, MESSAGE_SECONDS);
        else Insert(tag);
    }
}

public sealed class MentionsPanelLocalization : LocalizedTexts
{
    public string UserAlreadyMentionedSnackbarMessage => Text();
}
