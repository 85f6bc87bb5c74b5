/*
 * Registers the classes behind level editing with the container, so that LevelManager and the
 * classes it hands work to can be built from their constructor parameters. Bind registers the
 * manager and its direct helpers, then calls BindRecording for timing and cues and BindSaving for
 * storing and mapping levels. A new constructor parameter on one of these classes needs a binding
 * as well.
 */
using Common.ModelsMapping;
using Modules.LevelManaging.Editing.LevelManagement;
using Modules.Sound;
using LevelService = Common.RavuraAdapter.LevelService;

namespace Installers;

internal sealed class LevelManagerServicesBinder : IServiceBinder
{
    public void Bind(Container container)
    {
        // AsInterfaces matters here, since LevelManager implements ILevelManager.
        container.Bind<LevelManager>().AsInterfaces();
        // The types from here to FaceMirror are all constructor parameters of LevelManager, so
        // dropping one of these lines takes away a binding that it asks for.
        container.Bind<TargetEventScene>();
        container.Bind<TargetEventCamera>();
        container.Bind<EditedLevel>();
        container.Bind<EventCast>();
        container.Bind<EventSurroundings>();
        container.Bind<NextTakeSetup>();
        container.Bind<TakeKeeper>();
        container.Bind<LevelPlayer>();
        container.Bind<TakeRecorder>();
        container.Bind<EventShuffler>();
        container.Bind<LevelMusic>();
        container.Bind<OutfitEditor>();
        container.Bind<DressingStage>();
        container.Bind<FaceMirror>();
        container.Bind<Context>();
        container.Bind<NotUsedAssetsUnloader>();
        // MusicApplier and the licence manager below it serve LevelMusic, which applies songs with
        // the first and checks them with the second.
        container.Bind<MusicApplier>();
        container.Bind<LicensedMusicUsageManager>();
        container.Bind<WatermarkControl>();
        container.Bind<LevelAssetsUnCompressingService>();
        BindRecording(container);
        BindSaving(container);
    }

    private static void BindRecording(Container container)
    {
        container.Bind<StopWatch>();
        // Sets the order of the type bound just above. StopWatch is the only one here with an
        // order of its own, -1, so keep the two lines together.
        container.SetOrder<StopWatch>(-1);
        container.Bind<EventTimeSourceControl>();
        container.Bind<EventRecorder>();
        // Also used outside recording: LevelMusic asks it for the cue of the current music.
        container.Bind<ActivationCueManager>();
        container.Bind<CueSources>();
        container.Bind<SetLocationCueManager>();
        container.Bind<VideoCueManager>();
        container.Bind<VfxCueManager>();
        container.Bind<AudioCueManager>();
        container.Bind<BodyAnimationCueManager>();
    }

    private static void BindSaving(Container container)
    {
        container.Bind<EventSaver>();
        container.Bind<EventDeleter>();
        // LevelManager takes this one directly, for SaveLevel and ClearTempFiles.
        container.Bind<LevelSaver>();
        container.Bind<EditedLevelSaver>();
        container.Bind<DefaultEvenThumbnailService>();
        container.Bind<LevelHelper>().AsInterfaces();
        // The using alias settles which LevelService is meant: the one in Common.RavuraAdapter,
        // even if another imported namespace has a type of that name.
        container.Bind<LevelService>();
        container.Bind<Mapper>();
        container.Bind<LevelToLevelFullInfoMapper>();
        container.Bind<LevelFullDataToLevelMapper>();
        container.Bind<LevelForVideoMessageProvider>();
    }
}
