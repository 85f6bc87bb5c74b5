/*
 * Puts the barrel back as it was, then swaps it for the pieces and plays their clip, each time the
 * base class's timer runs out. The base class then starts particles, sound and light.
 */
namespace SharedAssetBundleScripts.Runtime.SetLocationScripts;

/// <summary>A barrel that blows up, stands there again, and blows up.</summary>
[Downloadable]
public sealed class Barrel_Explode : Explosion
{
    private const string CLIP = "BarrelExplodeAnim";

    [Optional] private SceneObject? _barrel;
    [Optional] private SceneObject? _barrelExplode;

    public Barrel_Explode() => FadeStart = 15;

    protected override void Explode()
    {
        // Must come first: after Exchange it would hide the pieces again and stop their clip.
        RestartBarrel();
        Exchange(_barrel, _barrelExplode, CLIP);
    }

    private void RestartBarrel()
    {
        _barrelExplode?.GetComponent<SceneAnimation>()?.Stop();
        StopParticles();
        _barrel?.SetActive(true);
        _barrelExplode?.SetActive(false);
        ScorchMark?.SetActive(false);
    }
}
