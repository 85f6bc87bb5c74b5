/*
 * Registers the playback services with the container: the algorithms that play an event, the
 * services that split, play and preview a level, and the profiles of the asset kinds. A profile
 * joins a player, the set-up that prepares it for an event and the provider of the assets. The
 * order of the profile bindings is the order in which players start, so moving a line changes
 * behaviour.
 */
using Common.TimeManaging;
using Modules.LevelManaging.Editing.Players.AssetPlayers;
using Modules.LevelManaging.Editing.Players.EventPlaying;
using Modules.LevelManaging.Editing.Players.PreviewSplitting;
using Ravura.Models.ClientServer.Assets;

namespace Modules.LevelManaging.Editing.Players;

internal sealed class PlaybackBinder : IServiceBinder
{
    public void Bind(Container container)
    {
        BindAssetPlayerProfiles(container);
        container.Bind<PlayersManager>().AsInterfaces();
        container.Bind<AnimatorMonitorProvider>();
        container.Bind<PlaybackTicker>();
        container.Bind<EngineTimeBasedTimeSource>();
        container.Bind<AudioTimeSource>();

        BindAlgorithm<PreRecordingPlayingAlgorithm>(container);
        BindAlgorithm<RecordingPlayingAlgorithm>(container);
        BindAlgorithm<PreviewPlayingAlgorithm>(container);
        BindAlgorithm<LoopEventPreviewPlayingAlgorithm>(container);
        BindAlgorithm<OverrideCameraAnimationByTemplateEventPreview>(container);
        BindAlgorithm<StayOnFirstFramePlayingAlgorithm>(container);
        container.Bind<IEventPlayControl, EventPlayControl>();

        container.Bind<SplitLevelByAvailableRam>();
        container.Bind<PreviewSplitter>();
        container.Bind<AssetPlayStateOnEventSwitchingManager>();
        container.Bind<LevelPiecePlayers>();
        container.Bind<ILevelPlayControl, LevelPlayControl>();
        container.Bind<IPreviewManager, PreviewManager>();
        container.Bind<LevelPreviewProgressCounter>();
    }

    /// <summary>
    /// The type is bound under itself and under the base class as well, and the constraint refuses
    /// a type that is not an EventPlayingAlgorithm.
    /// </summary>
    private static void BindAlgorithm<T>(Container container) where T : EventPlayingAlgorithm =>
        container.Bind<T>().AlsoAs(typeof(EventPlayingAlgorithm));

    /// <summary>Players start in this order: an effect after the body animation that it may follow.</summary>
    private static void BindAssetPlayerProfiles(Container container)
    {
        Profile<FaceAnimationAssetPlayer, FaceAnimationPlayerSetup, FaceAnimationAssetsProvider>();
        Profile<BodyAnimationPlayer, BodyAnimationPlayerSetup, BodyAnimationAssetsProvider>();
        Profile<SetLocationAssetPlayer, SetLocationPlayerSetup, SetLocationAssetProvider>();
        // Must stay below the body animation, whose player starts the animator monitor when it
        // plays; an effect that follows the animation takes its timing from there.
        Profile<VfxAssetPlayer, VfxPlayerSetup, VfxAssetsProvider>();
        Profile<CameraAnimationPlayer, NoPlayerSetup, CameraAnimationAssetsProvider>();
        // AudioAssetPlayer serves three profiles, which differ in their provider alone: user
        // sounds here, songs and external tracks below. They share one audio source, so of two
        // that start together the later one takes it over.
        Profile<AudioAssetPlayer, AudioPlayerSetup, UserSoundAssetsProvider>();
        Profile<VoiceTrackAssetPlayer, VoiceTrackPlayerSetup, VoiceTrackAssetsProvider>();
        Profile<AudioAssetPlayer, AudioPlayerSetup, SongAssetsProvider>();
        Profile<CharacterPlayer, CharacterPlayerSetup, CharacterAssetsProvider>();
        Profile<CameraFilterVariantPlayer, NoPlayerSetup, CameraFilterVariantAssetsProvider>();
        Profile<VideoAssetPlayer, VideoAssetPlayerSetup, VideoAssetsProvider>();
        Profile<TextureAssetPlayer<PhotoFullInfo>, TextureBaseAssetPlayerSetup<PhotoFullInfo>, PhotoAssetsProvider>();
        Profile<
            TextureAssetPlayer<SetLocationBackground>, TextureBaseAssetPlayerSetup<SetLocationBackground>,
            SetLocationBackgroundsAssetProvider>();
        Profile<CaptionAssetPlayer, NoPlayerSetup, CaptionAssetsProvider>();
        Profile<AudioAssetPlayer, AudioPlayerSetup, ExternalTrackAssetsProvider>();

        // Each call adds one more binding of the same interface. The constraints check the role of
        // each type argument, not that the three belong to the same kind of asset, so a mismatched
        // set-up or provider would still compile.
        void Profile<TPlayer, TSetup, TProvider>()
            where TPlayer : IAssetPlayer where TSetup : IPlayerSetup where TProvider : IEventAssetsProvider =>
            container.Bind<IAssetPlayerProfile, GenericAssetPlayerProfile<TPlayer, TSetup, TProvider>>();
    }
}
