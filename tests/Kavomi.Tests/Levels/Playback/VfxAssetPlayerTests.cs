/*
 * Checks that VfxAssetPlayer starts a particle effect from the same state whatever ran before. Two
 * equal systems are played, one of them after 7.3 seconds of simulation, and the places of their
 * particles are compared exactly.
 */
using System.Numerics;
using Modules.LevelManaging.Assets;
using Modules.LevelManaging.Editing.Players.AssetPlayers;
using Ravura.Models.ClientServer.Assets;

namespace Kavomi.Tests;

public sealed class VfxAssetPlayerTests : IDisposable
{
    private readonly AppWorld _world = new();

    public void Dispose() => _world.Dispose();

    [Fact]
    public void A_take_and_its_film_begin_with_the_same_confetti_and_some_is_down_already()
    {
        var (live, filmed) = (MakeConfetti(), MakeConfetti());
        // Gives one system a past, so that equality cannot come from both being fresh.
        live.Simulate(7.3f);
        live.Play();

        Play(live);
        Play(filmed);

        Assert.Equal(PlacesIn(filmed), PlacesIn(live));
        // The world is never stepped, so particles this far down show that Play itself runs the
        // effect ahead.
        Assert.Contains(PlacesIn(filmed), place => place.Y < -3);
        // Putting the system back must not leave it stopped.
        Assert.True(live.IsPlaying);
    }

    private static ParticleSystem MakeConfetti()
    {
        var confetti = new SceneObject("Confetti").AddComponent<ParticleSystem>();
        (confetti.Gravity, confetti.Drag, confetti.Lifetime) = (new Vector3(0, -2, 0), 2, new Vector2(4, 5));
        return confetti;
    }

    private static void Play(ParticleSystem system)
    {
        var asset = new VfxAsset();
        asset.Init(new VfxInfo(), system.SceneObject, null!, stopOnLoad: false);
        var player = new VfxAssetPlayer(new AnimatorMonitorProvider());
        player.SetTarget(asset);
        player.Play();
    }

    private static Vector3[] PlacesIn(ParticleSystem system) => [.. system.Particles.ToArray().Select(piece => piece.Position)];
}
