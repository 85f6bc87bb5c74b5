/*
 * Gathers the settings of a post and turns them into a PublishInfo. A derived panel calls Init,
 * which attaches the handlers and fills the controls, either from an earlier visit or with
 * defaults. After that, each edit ends in ReportChange, and ToPublishInfo reads the current state
 * from the controls and the two link fields. The chosen users live in the privacy button, where
 * tagged people, earlier choices and mentioned friends come together.
 */
using Extensions;
using Models;
using Navigation.Args;
using Navigation.Core;
using Ravura.Models.ClientServer;
using Ravura.Models.VideoServer;
using Ravura.Services.UserProfile;
using UIManaging.Localization;
using UIManaging.Pages.Common.UsersManagement;
using UIManaging.PopupSystem.Popups;

namespace UIManaging.Pages.PublishPage;

/// <summary>The choices of every post: who may see it and comment on it, and a star creator's link.</summary>
public abstract class PostVideoSettingsPanelBase : VideoSettingsPanelBase
{
    [Expected] private PrivacyButton _privacyButton = null!;
    [Expected] private Toggle _allowCommentsToggle = null!;
    [Expected] private Button _externalLinksButton = null!;
    [Expected] private Label _externalLinksText = null!;

    [Inject] private ISocialRavura _ravura = null!;
    [Inject] private PageManager _pageManager = null!;

    /// <summary>
    /// Written together with the type in SetExternalLink, so that link, type and label agree. The
    /// type Invalid stands for having no link.
    /// </summary>
    private string? _externalLink;
    private ExternalLinkType _externalLinkType = ExternalLinkType.Invalid;

    /// <summary>
    /// Keeps no copy here: the privacy button owns the value.
    /// </summary>
    public VideoAccess Access { get => _privacyButton.Access; set => _privacyButton.Access = value; }

    [Inject] protected LocalUserDataHolder LocalUser { get; private set; } = null!;

    [Inject] protected VideoPostAttributesModel Attributes { get; private set; } = null!;

    [Inject] protected PublishPageLocalization Texts { get; private set; } = null!;

    /// <summary>
    /// The result carries a delegate to this panel, so whoever holds it can reset the panel later,
    /// even after the panel has been destroyed.
    /// </summary>
    public virtual PublishInfo ToPublishInfo() => new()
    {
        Access = Access,
        SelectedUsers = [.. _privacyButton.SelectedUsers.Select(user => user.Id)],
        AllowComment = _allowCommentsToggle.IsOn,
        ExternalLink = _externalLink,
        ExternalLinkType = _externalLinkType,
        OnClearPublishData = ClearPublishData,
        IsFilledIn = true,
    };

    /// <summary>A friend who is mentioned may also watch a video that is for chosen friends only.</summary>
    public void OnMentionSelected(Profile profile)
    {
        // The pattern also turns away a null profile. Both follow flags must be set, and the
        // user's own group is left out.
        if (profile is not { UserFollowsYou: true, YouFollowUser: true } || profile.MainGroupId == LocalUser.GroupId) return;
        // Mentioning the same friend twice must not list the id twice in SelectedUsers.
        if (_privacyButton.SelectedUsers.Exists(user => user.Id == profile.MainGroupId)) return;

        _privacyButton.SelectedUsers.Add(profile.ToGroupShortInfo());
        _privacyButton.UpdateText();
        ReportChange();
    }

    protected override void OnCreated()
    {
        // The base method links the choice of destinations to Changed; without this call those
        // choices would go unreported.
        base.OnCreated();
        _allowCommentsToggle.OnValueChanged += _ => ReportChange();
    }

    /// <param name="taggedIds">Those whose characters play in the video.</param>
    /// <param name="earlier">What the user chose on an earlier visit.</param>
    protected void Init(long[] taggedIds, PublishInfo? earlier)
    {
        // Removing before adding leaves one handler however often Init runs. Both are attached
        // before the values below are set.
        _privacyButton.OnAccessSet -= OnPrivacyValueChanged;
        _privacyButton.OnAccessSet += OnPrivacyValueChanged;
        _externalLinksButton.OnClick -= OpenExternalLinksPage;
        _externalLinksButton.OnClick += OpenExternalLinksPage;

        Access = earlier?.Access ?? VideoAccess.Public;
        _allowCommentsToggle.IsOn = earlier?.AllowComment ?? true;
        _externalLinksButton.SceneObject.SetActive(LocalUser.IsStarCreator);
        SetExternalLink(earlier?.ExternalLinkType ?? ExternalLinkType.Invalid, earlier?.ExternalLink);
        // Tagged people come first and duplicates fall out: tagged 1, 2 and earlier 2, 3 give 1,
        // 2, 3.
        SetPrivacyButtonProfiles(taggedIds, [.. taggedIds.Union(earlier?.SelectedUsers ?? [])]);
    }

    protected virtual void OnPrivacyValueChanged(VideoAccess access)
    {
        // The shared attributes are updated before the change is reported, so a listener that
        // reads them finds the new access.
        Attributes.VideoAccess.Value = access;
        ReportChange();
    }

    /// <summary>The ids count at once. Names that come late change nothing of what has been chosen since.</summary>
    private async void SetPrivacyButtonProfiles(long[] taggedIds, long[] selectedIds)
    {
        // Entries with blank names stand in until the server answers, so ToPublishInfo can already
        // return the right ids.
        GroupShortInfo[] users = [.. selectedIds.Select(id => new GroupShortInfo { Id = id, Nickname = "" })];
        // Both lists are filled with the same objects as the array, which lets the loop below
        // complete the names in place without rebuilding a list.
        _privacyButton.SelectedUsers = [.. users];
        _privacyButton.TaggedUsers = [.. users.Where(user => taggedIds.Contains(user.Id))];
        _privacyButton.UpdateText();
        // With no ids there is nothing to ask, as when the panel is cleared.
        if (users is []) return;

        // The answer is written into the objects of this call alone. If a newer call has replaced
        // the lists meanwhile, a late answer cannot bring the old users back.
        var result = await _ravura.GetProfilesShortInfo(selectedIds);
        // An error is logged and the ids stay chosen with blank names; missing profiles simply
        // make the loop empty.
        if (result.IsError) Log.Error($"Failed to receive tagged and mentioned profiles, reason: {result.ErrorMessage}");
        foreach (var profile in result.Profiles ?? [])
        {
            var user = Array.Find(users, user => user.Id == profile.Id);
            // A profile that was not asked for is skipped.
            if (user is null) continue;

            (user.Nickname, user.MainCharacterId, user.MainCharacterFiles) =
                (profile.Nickname, profile.MainCharacterId, profile.MainCharacterFiles);
        }
    }

    private void OpenExternalLinksPage() => _pageManager.MoveNext(new ExternalLinksPageArgs
    {
        IsActive = _externalLinkType != ExternalLinkType.Invalid,
        CurrentLink = _externalLink,
        OnSave = (type, link) =>
        {
            // The link is stored before the change is reported, so a listener calling
            // ToPublishInfo gets the new one. Saving a link leads back to this page, while
            // removing it leaves the user on the links page.
            SetExternalLink(type, link);
            ReportChange();
            if (type != ExternalLinkType.Invalid) _pageManager.MoveBack();
        },
    });

    private void SetExternalLink(ExternalLinkType type, string? link)
    {
        (_externalLinkType, _externalLink) = (type, link);
        _externalLinksText.Text = type == ExternalLinkType.Invalid ? "" : Texts.LinkAddedText;
        _externalLinksText.Color = Look.Current.GetColor(type == ExternalLinkType.Discord ? "sky" : "mint");
    }

    /// <summary>
    /// Called through PublishInfo, hence the check for a destroyed panel. It drops the users, the
    /// tagged count and the link, but leaves access and the comments toggle as they are and does
    /// not raise Changed itself.
    /// </summary>
    private void ClearPublishData()
    {
        if (IsDestroyed) return;

        SetPrivacyButtonProfiles([], []);
        Attributes.TaggedUsersCount.Value = 0;
        SetExternalLink(ExternalLinkType.Invalid, null);
    }
}

/// <summary>A video file has no characters in it, and cannot be remixed.</summary>
public sealed class NonLevelVideoPostSettingsPanel : PostVideoSettingsPanelBase
{
    /// <summary>
    /// Without an earlier visit the post starts public, with comments allowed, no link and nobody
    /// chosen, so no profiles are requested.
    /// </summary>
    public void Init() => Init(taggedIds: [], earlier: null);
}
