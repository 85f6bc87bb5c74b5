/*
 * Fills the inbox row that leads to the crew's chat, or offers the search for a crew to whoever
 * has none. Show sets the first state with a skeleton and starts Load, which reads the chat and
 * then the crew, and only then reveals the row. A lost answer schedules Load again through the
 * retry. The token from Show ends this work when the visit is over.
 */
using Modules.Crew;
using Navigation.Args;
using Navigation.Core;
using Ravura.Services.Crews;
using UIManaging.Common;
using UIManaging.Common.InputFields;
using UIManaging.Pages.Common.UsersManagement;

namespace UIManaging.Pages.Chats;

/// <summary>The way to the crew's chat, with its message of the day; without a crew, the way to one.</summary>
public sealed class CrewChatRow : Component
{
    /// <summary>Keeps the room of the row while it loads, so that the list below does not jump away from a finger.</summary>
    [Expected] private SceneObject _crewChat = null!;
    [Expected] private SceneObject _crewChatSkeleton = null!;
    [Expected] private ChatItemView _crewChatItemView = null!;
    [Expected] private RawImage _crewBackground = null!;
    [Expected] private SceneObject _joinCrew = null!;
    [Expected] private RawImage _joinCrewBackground = null!;

    [Inject] private ICrewsService _ravura = null!;
    [Inject] private LocalUserDataHolder _localUser = null!;
    [Inject] private CrewService _crewService = null!;
    [Inject] private PageManager _pageManager = null!;

    private readonly DelayedRetry _retry;
    private CancellationToken _token;

    /// <summary>
    /// Made in the constructor because it needs this object and its Load method, which a field
    /// initializer can't refer to.
    /// </summary>
    public CrewChatRow() => _retry = new DelayedRetry(this, Load);

    public void JoinCrew() => _pageManager.MoveNext(new CrewSearchPageArgs());

    public void Show(CancellationToken token)
    {
        var crew = _localUser.UserProfile?.CrewProfile;
        _joinCrew.SetActive(crew is null);
        _crewChat.SetActive(crew is not null);
        ShowCrewChat(isLoaded: false);
        (_crewBackground.Texture, _joinCrewBackground.Texture) = (_crewService.GetCrewBanner(), _crewService.GetCrewBall());
        // Load has no parameters, since the retry calls it too, so it finds the token here. It
        // must be set before Load runs.
        _token = token;
        _retry.Reset();
        if (crew is not null) Load();
    }

    protected override void OnCreated() => _crewChatItemView.Interacted += () => _pageManager.MoveNext(new CrewPageArgs());

    private async void Load()
    {
        // Copied because another Show may replace the field during a wait; the older run then
        // still checks its own token.
        var token = _token;
        // Checked on each run, as the visit may have ended or the crew may have been left before a
        // retry.
        if (token.IsCancellationRequested || _localUser.UserProfile?.CrewProfile is not { } crew) return;

        var chat = await _ravura.GetMyCrewChat(token);
        if (chat.IsError) Log.Error("Failed to fetch crew chat data, reason: " + chat.ErrorMessage);
        if (token.IsCancellationRequested) return;

        // No answer says nothing about the crew, so the skeleton stays until another try.
        if (chat.IsLost)
        {
            _retry.Schedule();
            return;
        }

        _crewChat.SetActive(chat.IsSuccess);
        if (!chat.IsSuccess)
        {
            await _crewService.RefreshCrewDataAsync(); // tells who was removed
            // The offer to join appears only if the refreshed profile has no crew. A missing
            // profile does not match the pattern and offers nothing.
            if (!token.IsCancellationRequested) _joinCrew.SetActive(_localUser.UserProfile is { CrewProfile: null });
            return;
        }

        var details = await _ravura.GetCrew(crew.Id, token);
        if (details.IsError) Log.Error("Failed to fetch crew data, reason: " + details.ErrorMessage);
        // A failed read of the crew does not stop the row: it appears without a message of the
        // day.
        if (token.IsCancellationRequested) return;

        // Nobody is mentioned in it, whatever it says.
        chat.Model.LastMessageText = details.IsSuccess ? RichInputFieldUtils.ToPublishedText(details.Model.MessageOfDay ?? "") : null;
        _crewChatItemView.Initialize(chat.Model);
        ShowCrewChat(isLoaded: true);
    }

    private void ShowCrewChat(bool isLoaded)
    {
        _crewChatItemView.SceneObject.SetActive(isLoaded);
        _crewChatSkeleton.SetActive(!isLoaded);
    }
}
