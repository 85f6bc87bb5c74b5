using Extensions;
using Ravura.Models.ClientServer;
using Ravura.Services.UserProfile;
using Ravura.VideoServer;
using UIManaging.Common.SearchPanel;
using UIManaging.Localization;
using UIManaging.Pages.Common.UsersManagement;
using UIManaging.SnackBarSystem;

namespace UIManaging.Common.InputFields;

/// <summary>Offers people to mention.</summary>
public sealed class MentionsPanel : TagPanel<Profile, SearchUserBaseItemView>
{
    [Inject] private ISocialRavura _ravura = null!;
    [Inject] private LocalUserDataHolder _localUser = null!;
    [Inject] private SnackBarHelper _snackBarHelper = null!;
    [Inject] private MentionsPanelLocalization _localization = null!;

    private Profile[]? _offeredUsers;

    /// <summary>Told the name and the link of a mention that has been put into the text.</summary>
    public event Action<string, string>? OnProfileSelected;

    public event Action<Profile>? UserMentioned;

    /// <summary>Asked before each mention, by owners that allow only so many; they tell the user why not.</summary>
    public Func<Profile, bool>? CanMention { get; set; }

    protected override char Sign => '@';

    /// <summary>Offers only these, such as the members of a chat. The signed-in user is left out.</summary>
    public void SetUserList(IEnumerable<GroupShortInfo> users) =>
        _offeredUsers = [.. users.Where(user => user.Id != _localUser.GroupId).Select(user => user.ToProfile())];

    /// <summary>Whether the text holds fewer tags than this; tells the user when it doesn't.</summary>
    public bool HasRoom(int limit, string refusal)
    {
        if (InputField!.Text.Count(letter => TextBindings.Current.Find(letter) is not null) < limit) return true;

        _snackBarHelper.ShowInformationSnackBar(refusal, SnackBarHelper.BRIEF_TIME);
        return false;
    }

    protected override bool IsWordLetter(char letter) => char.IsLetterOrDigit(letter) || letter is '-' or '.' or '_' or '+';

    protected override async Task<Profile[]?> Find(string filter, CancellationToken token)
    {
        if (_offeredUsers is not null)
        {
            var named = _offeredUsers.Where(user => user.NickName.HasPart(filter));
            return [.. named.OrderByCloseness(filter, user => user.NickName).Take(MOST_OFFERS)];
        }

        var result = await AskWhileWanted(
            () => _ravura.GetProfiles(MOST_OFFERS, 0, filter, ProfileSorting.ByLevel, excludeMinors: false, token), token);
        return result.IsSuccess ? [.. result.Profiles.OrderByCloseness(filter, user => user.NickName)] : null;
    }

    protected override void OnOffered(SearchUserBaseItemView view) => view.ProfileButtonClicked += Mention;

    private void Mention(Profile user)
    {
        var tag = RichInputFieldUtils.GetMentionBindingData(new Mention { GroupId = user.MainGroupId, Name = user.NickName });
        if (InputField!.Text.Contains(tag.CodePoint))
        {
            _snackBarHelper.ShowInformationSnackBar(_localization.UserAlreadyMentionedSnackbarMessage, SnackBarHelper.BRIEF_TIME);
            return;
        }

        if (CanMention?.Invoke(user) == false) return;

        Insert(tag);
        if (!InputField.Text.Contains(tag.CodePoint)) return;

        OnProfileSelected?.Invoke(tag.Name[1..], tag.RichText);
        UserMentioned?.Invoke(user);
    }
}

public sealed class MentionsPanelLocalization : LocalizedTexts
{
    public string UserAlreadyMentionedSnackbarMessage => Text();
}
