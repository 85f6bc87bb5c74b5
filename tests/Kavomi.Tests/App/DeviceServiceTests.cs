/*
 * Checks the quality switch of the Android rendering pipelines and the sound setup in an app world
 * without a window. The tests share no state, as xUnit builds a new instance, and with it a new
 * AppWorld, for each of them. Both repeat a start within one world, by a second Init or a second
 * SoundManager, to see what carries over.
 */
using Engine.Documents;
using Engine.Files;
using Modules.RenderingPipelineManagement;
using Modules.Sound;

namespace Kavomi.Tests.App;

public sealed class DeviceServiceTests : IDisposable
{
    private readonly AppWorld _app = new();

    public void Dispose() => _app.Dispose();

    [Fact]
    public void Filming_draws_finer_than_editing_whatever_was_changed_meanwhile()
    {
        var pipelines = new AndroidRenderingPipelineManager();
        pipelines.Init();
        pipelines.SetDefaultPipeline();
        var editing = pipelines.RenderScale;
        // Changing the global scale in between must not alter the value that the default pipeline
        // comes back to below.
        Engine.Rendering.Camera.Quality.RenderScale = 0.3f;

        pipelines.SetHighQualityPipeline();
        Assert.True(pipelines.IsHighQuality());
        Assert.True(pipelines.RenderScale > editing);

        pipelines.Init();
        pipelines.SetDefaultPipeline();
        Assert.False(pipelines.IsHighQuality());
        Assert.Equal(editing, pipelines.RenderScale);
    }

    [Fact]
    public void Every_sound_has_a_clip_and_muted_channels_stay_muted()
    {
        var bank = Resources.Load<SoundBank>("ScriptableObjects/SoundBank");
        Assert.All(Enum.GetValues<SoundType>(), type => Assert.NotNull(bank.Find(type)));

        MakeSounds().MuteChannel(true, MixerChannel.Button);
        var mixer = Resources.Load<AudioMixer>("AudioMixers/Interface");
        // Turned up by hand, so the -80 read below has to come from the second manager, which
        // itself was never told to mute.
        mixer.SetVolume("ButtonVolume", 0f);
        var restarted = MakeSounds();
        _app.Step();

        Assert.Equal([-80f, 0f], [mixer.GetVolume("ButtonVolume"), mixer.GetVolume("SfxVolume")]);
        Assert.True(restarted.IsChannelMuted(MixerChannel.Button));
        Assert.False(restarted.IsChannelMuted(MixerChannel.SpecialEffects));

        static SoundManager MakeSounds() =>
            World.Current.Get<DocumentStore>().GetTemplate("InterfaceSounds").Copy().GetComponent<SoundManager>()!;
    }
}
