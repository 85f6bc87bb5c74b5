/*
 * Gives editing code one place to set the target event, change it and hear of changes.
 * SetTargetEvent first makes the event the target in EventChanges, then lets EventSetupAlgorithm
 * build it, and finally brings the target and edited character numbers into line. Subscribe passes
 * on the events of the changes, the voice filter controller and the set-up as the editor's own.
 * Target throws while no event is set, whereas TargetEvent gives null.
 */
using Extensions;
using Models;
using Modules.AssetsManaging;
using Modules.CameraSystem.CameraSystemCore;
using Modules.LevelManaging.Assets;
using Modules.LevelManaging.Editing.LevelManagement;

namespace Modules.LevelManaging.Editing;

/// <summary>Holds the target event, who of it is in focus and how they stand and move. It reports for all changers.</summary>
internal sealed partial class EventEditor(
    EventChanges changes,
    IAssetManager assetManager,
    IVoiceFilterController voiceFilterController,
    EventSetupAlgorithm eventSetup,
    EventCameraSetup cameraSetup,
    CharacterSpawnFormationChanger formationChanger,
    CharacterSpawnPointChangingAlgorithm spawnPointChanger,
    BodyAnimationChanger bodyAnimationChanger,
    VfxPlacing vfxPlacing,
    IEventTemplateManager templateManager,
    ICameraSystem cameraSystem,
    ITemplateProvider templateProvider,
    ICameraTemplatesManager cameraTemplatesManager,
    NotUsedAssetsUnloader notUsedAssetsUnloader) : IEventEditor
{
    /// <summary>
    /// Tells a camera placing, after its load, whether it still counts. ResetEventLoadingCallback
    /// cancels it.
    /// </summary>
    private readonly LatestAttempt _templateSetup = new();
    private int _lastNonGroupTargetCharacterSequenceNumber;

    public event Action<DbModelType>? Updated;

    public event Action<DbModelType>? AssetUpdatingFailed;

    public event Action<DbModelType>? AssetUpdatingCancelled;

    public event Action<DbModelType, long>? AssetStartedUpdating;

    public event Action? EventLoadingStarted;

    public event Action? EventLoadingComplete;

    public event Action<Event>? TargetEventChanged;

    public Event? TargetEvent => changes.Target;

    public bool IsChangingAsset => changes.IsAnyUnderWay;

    public int EditingCharacterSequenceNumber { get; set; }

    public int TargetCharacterSequenceNumber
    {
        get => TargetEvent?.TargetCharacterSequenceNumber ?? EventExtensions.GROUP;
        set
        {
            if (TargetEvent is null) return;

            // Compared before the assignment below, which would make the two equal. For the same
            // number, effects and camera focus stay as they are.
            var isAnother = value != TargetEvent.TargetCharacterSequenceNumber;
            TargetEvent.TargetCharacterSequenceNumber = value;
            LastNonGroupTargetCharacterSequenceNumber = value;
            if (!isAnother) return;

            vfxPlacing.Place(TargetEvent);
            cameraSetup.ShowFocus(TargetEvent);
        }
    }

    /// <summary>
    /// Keeps the last single character while the group is the target: after 2 and then -1 it still
    /// gives 2, because negative numbers are ignored.
    /// </summary>
    public int LastNonGroupTargetCharacterSequenceNumber
    {
        get => _lastNonGroupTargetCharacterSequenceNumber;
        set
        {
            if (value >= 0) _lastNonGroupTargetCharacterSequenceNumber = value;
        }
    }

    public CharacterController? TargetCharacterController => TargetEvent?.GetCharacterController(TargetCharacterSequenceNumber);

    public ICharacterAsset? TargetCharacterAsset =>
        TargetCharacterController is { } controller ? assetManager.GetActiveAssetOfType<ICharacterAsset>(controller.CharacterId) : null;

    private bool IsGroupSelected => EditingCharacterSequenceNumber < 0;

    private Event Target => TargetEvent ?? throw new InvalidOperationException("There is no target event to edit.");

    public void SetTargetEvent(Event target, Action? onEventLoaded = null, bool refocusCamera = true)
    {
        // Comes before the event is raised, so listeners already find the new event in
        // TargetEvent. From here until the scene is built, changes may prepare but not write.
        changes.SetTarget(target);
        TargetEventChanged?.Invoke(target);
        eventSetup.SetupEvent(target, OnSetUp, refocusCamera);

        void OnSetUp()
        {
            // While this event is still the target, this gives it the number it already has. The
            // purpose is the setter's other effect: LastNonGroupTargetCharacterSequenceNumber
            // follows the new event.
            TargetCharacterSequenceNumber = target.TargetCharacterSequenceNumber;
            ClampEditingCharacterSequenceNumber(target);
            onEventLoaded?.Invoke();
        }
    }

    /// <summary>
    /// The template is fetched before the target changes, so a failure there leaves the present
    /// event in place. The task can end before the scene is built; OnEventSetupCallback tells when
    /// the set-up and the camera placing are through.
    /// </summary>
    public async Task CreateFreshEventBasedOnTemplate(ApplyingTemplateArgs args)
    {
        var template = await templateProvider.GetRequiredTemplateEvent(args.Template.Id);
        var fresh = templateManager.CreateFreshEventBasedOnTemplate(template, args.ReplaceCharactersData);
        fresh.TemplateId = args.Template.Id;
        SetTargetEvent(fresh, () => PutCameraOnFirstFrame(template, fresh, args.OnEventSetupCallback));
    }

    public void ResetEditingEvent() => SetTargetEvent(NextTake.After(Target), refocusCamera: false);

    public void SetLevelSequenceNumber(int number) => Target.LevelSequence = number;

    /// <summary>
    /// Two stages can still call back: the set-up itself, and the camera placing that its callback
    /// starts. Cancelling only the first would let a placing that waits for its load go on.
    /// </summary>
    public void ResetEventLoadingCallback()
    {
        eventSetup.ResetOnCompletedCallback();
        _templateSetup.Cancel();
    }

    public void UnloadFaceAndVoice()
    {
        assetManager.UnloadAll(DbModelType.FaceAnimation);
        assetManager.UnloadAll(DbModelType.VoiceTrack);
    }

    /// <summary>
    /// DropAll raises no Dropped event and also releases the wait for the scene. The target event
    /// itself stays set.
    /// </summary>
    public void Cleanup()
    {
        changes.DropAll();
        ResetEventLoadingCallback();
    }

    /// <summary>
    /// The lambdas read the editor's events at the moment of the call, so listeners who join later
    /// are reached as well. Failures of the set-up and of single changes come out through the same
    /// AssetUpdatingFailed.
    /// </summary>
    [Inject]
    private void Subscribe()
    {
        changes.Started += OnChangeStarted;
        changes.Written += type => Updated?.Invoke(type);
        changes.Failed += type => AssetUpdatingFailed?.Invoke(type);
        changes.Dropped += type => AssetUpdatingCancelled?.Invoke(type);
        voiceFilterController.VoiceFilterChanged += type => Updated?.Invoke(type);
        eventSetup.EventLoadingStarted += () => EventLoadingStarted?.Invoke();
        eventSetup.EventLoadingFailed += type => AssetUpdatingFailed?.Invoke(type);
        eventSetup.EventLoadingComplete += () => EventLoadingComplete?.Invoke();
    }

    private void OnChangeStarted(DbModelType type, long id)
    {
        if (type == DbModelType.Outfit) CharactersOutfitsUpdatingBegan?.Invoke();
        AssetStartedUpdating?.Invoke(type, id);
    }

    private void ClampEditingCharacterSequenceNumber(Event ev)
    {
        // A group needs at least two characters, a single number needs a controller. With -1 and
        // an event of one character, editing falls back to the target character's number; with two
        // characters, -1 stays.
        var isValid = IsGroupSelected ? ev.CharactersCount() > 1 : ev.GetCharacterController(EditingCharacterSequenceNumber) is not null;
        if (!isValid) EditingCharacterSequenceNumber = TargetCharacterSequenceNumber;
    }

    /// <summary>Without the template's camera animation the event is still good to record in.</summary>
    private async void PutCameraOnFirstFrame(Event template, Event fresh, Action? onDone)
    {
        var token = _templateSetup.Begin();
        // Without a camera animation in the template both values are null, so the method goes
        // straight on to onDone.
        var (asset, error) = template.GetCameraAnimation() is { } animation ? await assetManager.LoadAsync(animation) : default;
        // A cancelled attempt ends without calling onDone, since its callback has been given up.
        if (token.IsCancellationRequested) return;
        if (error is not null) Log.Warning(error);
        // Another event may have become the target during the load, and its camera must not be
        // moved. onDone still runs in that case, as it does after a failed load.
        if (asset is ICameraAnimationAsset cameraAnimation && TargetEvent == fresh)
        {
            var frame = cameraAnimation.Clip.GetFrame(0);
            cameraTemplatesManager.SetStartFrameForTemplates(frame);
            cameraSystem.Simulate(frame);
        }

        onDone?.Invoke();
    }
}
