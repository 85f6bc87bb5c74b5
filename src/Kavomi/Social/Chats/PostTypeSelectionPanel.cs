/*
 * Slides a panel in and out and starts one of three video scenarios for the chat given to Init,
 * which has to come before a tap. The interactable flag of _canvasGroup is the lock against a
 * second tap: starting a scenario can clear it, and Unblock sets it again when the panel is shown
 * or enabled, or when the start fails.
 */
using Modules.UniverseManaging;
using Modules.UserScenarios.Common;
using Navigation.Args;
using Ravura.Models.ClientServer.Chat;

namespace UIManaging.Common;

/// <summary>The three ways to post a video into a chat. Once one has begun, the panel takes no further taps.</summary>
public sealed class PostTypeSelectionPanel : Component
{
    [Expected] private CanvasGroup _canvasGroup = null!;
    [Expected] private AnimationSequencer _slide = null!;

    /// <summary>Lies behind the panel while it is shown, and closes it.</summary>
    [Optional] private SceneObject? _closeButton;

    [Inject] private IScenarioManager _scenarioManager = null!;
    [Inject] private IUniverseManager _universeManager = null!;
    [Inject] private Container _services = null!;

    private ChatInfo? _chatInfo;

    public bool IsShown { get; private set; }

    public void Init(ChatInfo chatInfo) => _chatInfo = chatInfo;

    public void Show()
    {
        if (IsShown) return;

        IsShown = true;
        _closeButton?.SetActive(true);
        SceneObject.SetActive(true);
        // OnEnabled doesn't run if the panel is still active because it is sliding out, so the
        // lock is released here too.
        Unblock();
        _slide.PlayForwards();
    }

    public void Hide(bool immediate = false)
    {
        if (!IsShown) return;

        // Changes at once, while the scene object stays active until the slide has ended, so Show
        // is accepted again in between.
        IsShown = false;
        _closeButton?.SetActive(false);
        if (immediate) SceneObject.SetActive(false);
        else _slide.PlayBackwards(completeFirst: false, () => SceneObject.SetActive(false));
    }

    public void Close() => Hide();

    public void RecordVideo()
    {
        // Locked before a universe is chosen, hence Unblock as the second callback.
        _canvasGroup.Interactable = false;
        _universeManager.SelectUniverse(universe => _scenarioManager.ExecuteNewLevelCreation(universe, null, _chatInfo), Unblock);
    }

    public void MakeVideoMessage() => _universeManager.SelectUniverse(universe =>
    {
        // Locked only once a universe is chosen, so there is no lock to release if none is.
        _canvasGroup.Interactable = false;
        _scenarioManager.ExecuteVideoMessageCreation(universe, _chatInfo, PublishingType.VideoMessage);
    });

    public void UploadFromGallery()
    {
        var gallery = _services.Resolve<IUploadGalleryVideoService>();
        _canvasGroup.Interactable = !gallery.IsVideoToFeedAllowed;
        gallery.TryToOpenVideoGallery(video => _scenarioManager.ExecuteNonLevelVideoCreationScenario(video, _chatInfo), Unblock, Unblock);
    }

    protected override void OnEnabled()
    {
        Unblock();
        _scenarioManager.StartFailed += Unblock;
    }

    protected override void OnDisabled() => _scenarioManager.StartFailed -= Unblock;

    private void Unblock() => _canvasGroup.Interactable = true;
}
