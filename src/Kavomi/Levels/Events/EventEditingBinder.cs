/*
 * Registers the services for editing an event with the container. Bind names the central ones
 * itself and then hands over to five private steps: loaders, asset changers, body animations,
 * formations and templates. The steps only add registrations and keep no state, so a new service
 * goes into the group it belongs to. EventEditor takes several of these types as constructor
 * parameters, among them EventChanges, EventSetupAlgorithm and BodyAnimationChanger.
 */
namespace Modules.LevelManaging.Editing;

internal sealed class EventEditingBinder : IServiceBinder
{
    public void Bind(Container container)
    {
        container.Bind<EventEditor>();
        container.Bind<EventSetupAlgorithm>();
        container.Bind<EventCameraSetup>();
        container.Bind<EventAssetsProvider>();
        container.Bind<CameraAnchorManager>();
        container.Bind<CameraFocusManager>();
        container.Bind<LayerManager>();
        // This registration alone goes on to AsInterfaces, while the others stop at Bind with the
        // concrete type. The call has to move along with the line.
        container.Bind<AudioRecordingStateHolder>().AsInterfaces();
        BindLoaders(container);
        BindAssetChangers(container);
        BindBodyAnimations(container);
        BindFormationTypes(container);
        BindTemplatesServices(container);
    }

    private static void BindLoaders(Container container)
    {
        container.Bind<EventLoadTracker>();
        container.Bind<ReusedAssetsAlgorithm>();
        container.Bind<LevelEditorEventAssetsLoader>();
        container.Bind<LevelPreviewAssetsLoader>();
        container.Bind<EventSetLocationLoader>();
        container.Bind<EventCharacterLoader>();
        container.Bind<EventFaceAnimationLoader>();
        container.Bind<EventVoiceTrackLoader>();
        container.Bind<EventBodyAnimationLoader>();
        container.Bind<EventVfxLoader>();
        container.Bind<EventSongLoader>();
        container.Bind<EventUserSoundLoader>();
        container.Bind<EventExternalTrackLoader>();
        container.Bind<EventCameraAnimationLoader>();
        container.Bind<EventCameraFilterVariantLoader>();
        container.Bind<EventUserPhotoLoader>();
        container.Bind<EventVideoClipLoader>();
        container.Bind<EventCaptionLoader>();
        container.Bind<EventSetLocationBackgroundLoader>();
    }

    private static void BindAssetChangers(Container container)
    {
        // EventChanges keeps the target event, the changes under way and the running loads in its
        // own fields. A newer change can drop an older one, or wait for it, only when both went
        // through the same instance, so whatever runs changes has to share one.
        container.Bind<EventChanges>();
        container.Bind<VfxPlacing>();
        container.Bind<SetLocationChangingAlgorithm>();
        container.Bind<CharacterSpawnPointChangingAlgorithm>();
        container.Bind<CharactersChanger>();
        container.Bind<OutfitChanger>();
        container.Bind<VfxChanger>();
        container.Bind<AudioChanger>();
        container.Bind<CameraAnimationChanger>();
        container.Bind<CameraAnimationTemplateChanger>();
        container.Bind<CameraFilterVariantChanger>();
        container.Bind<SetLocationBackgroundChanger>();
    }

    private static void BindBodyAnimations(Container container)
    {
        // EventEditor runs it in two ways: with one animation and the actors who get it, or, for a
        // shuffle, with a function that selects the animations.
        container.Bind<BodyAnimationChanger>();
        container.Bind<BodyAnimationGroupProvider>();
        container.Bind<BodyAnimationModelsLoader>();
        container.Bind<BodyAnimationForSpawnPositionLoader>();
        container.Bind<BodyAnimationForNewCharacterLoader>();
        container.Bind<DefaultBodyAnimationForSpawnPositionLoader>();
        container.Bind<BodyAnimationForChangingSpawnPositionSelector>();
        container.Bind<ShuffleAnimationsSelector>();
    }

    private static void BindFormationTypes(Container container)
    {
        container.Bind<SpawnFormationProvider>();
        // EventEditor calls it with a formation id and the event inside the write step of a
        // SpawnFormation change, so not before earlier staging changes have ended.
        container.Bind<CharacterSpawnFormationChanger>();
        container.Bind<SingleFormation>();
        container.Bind<DuoForwardFormation>();
        container.Bind<DuoStoryFormation>();
        container.Bind<DuoDuelFormation>();
        container.Bind<TrioLineFormation>();
        container.Bind<TrioStoryFormation>();
        container.Bind<TrioDanceFormation>();
        container.Bind<TrioDuelFormation>();
        container.Bind<TrioQueueFormation>();
    }

    private static void BindTemplatesServices(Container container)
    {
        container.Bind<TemplatesContainer>();
        container.Bind<DefaultTemplatePrefetch>();
        container.Bind<EventTemplateManager>();
        container.Bind<EventDataTemplateBuildStep>();
        container.Bind<SetLocationControllerBuildStep>();
        container.Bind<MusicControllerBuildStep>();
        container.Bind<VfxControllerBuildStep>();
        container.Bind<CameraFilterControllerBuildStep>();
        container.Bind<CharacterControllerBuildStep>();
        container.Bind<CameraControllerBuildStep>();
    }
}
