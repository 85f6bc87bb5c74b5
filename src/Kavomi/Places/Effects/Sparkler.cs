/*
 * Lights at the first press and burns once. Fuse shows the effects, waits for the match and hands
 * over to Burn, which moves _offset from 0.05 to 0.45 frame by frame and shifts the stick's
 * texture with it. _offset also marks an unfinished burn: OnEnabled resumes Burn when it is above
 * 0, and Burn sets it to 0 at the end.
 */
using System.Collections;
using System.Numerics;
using Engine.Input;
using Engine.Rendering;

namespace SharedAssetBundleScripts.Runtime.SetLocationScripts;

/// <summary>A sparkler that a touch lights. It burns down once.</summary>
[Downloadable]
public sealed class Sparkler : Component
{
    private const float FIRST_OFFSET = 0.05f, BURNT_DOWN = 0.45f, GLOWING_FROM = 0.06f;
    /// <summary>
    /// At BURN_SPEED the way from 0.05 to 0.45 takes about 23.5 seconds. GLOW_STEP is added per
    /// frame, not per second.
    /// </summary>
    private const float BURN_SPEED = 0.017f, GLOW_STEP = 0.01f, MATCH_SECONDS = 0.4f;

    [Optional] private SceneObject? _sparklerFX;
    [Optional] private SceneObject? _sparklerAnim;
    [Optional] private SceneObject? _mainFX;

    /// <summary>The stick, whose texture shows how far it has burnt.</summary>
    [Optional] private Renderer? _sparklerMesh;

    [Optional] private ParticleSystem? _smokeParticles;
    [Optional] private SceneObject? _burnGlowTop;
    [Optional] private float _burnGlowScale = 0.5f;

    private float _offset;

    public bool MatchLit { get; private set; }

    protected override void OnStarted()
    {
        _sparklerFX?.SetActive(false);
        if (_burnGlowTop != null) _burnGlowTop.Transform.LocalScale *= new Vector3(1, 0.5f, 1);
    }

    /// <summary>Hiding the place ended the burning.</summary>
    protected override void OnEnabled()
    {
        if (_offset > 0) StartRoutine(Burn());
    }

    protected override void OnUpdate()
    {
        // MatchLit is never set back, so later presses do nothing.
        if (!MatchLit && SceneInput.Current.WasPressed) StartRoutine(Fuse());
    }

    private IEnumerator Fuse()
    {
        MatchLit = true;
        _sparklerFX?.SetActive(true);
        _smokeParticles?.Play();
        _offset = FIRST_OFFSET;
        ShowBurntPart();
        _sparklerAnim?.GetComponent<SceneAnimation>()?.Play();
        yield return Wait.Seconds(MATCH_SECONDS);
        yield return Burn();
    }

    private IEnumerator Burn()
    {
        while (_offset < BURNT_DOWN)
        {
            _offset += Time.DeltaTime * BURN_SPEED;
            ShowBurntPart();
            if (_offset > BURNT_DOWN) _mainFX?.SetActive(false);
            if (_offset > GLOWING_FROM && _burnGlowScale < 1) GrowGlow();
            yield return null;
        }

        // Leaves nothing for OnEnabled to resume. The texture is not moved again, so the stick
        // keeps looking burnt.
        _offset = 0;
    }

    private void GrowGlow()
    {
        _burnGlowScale = MathF.Min(_burnGlowScale + GLOW_STEP, 1);
        if (_burnGlowTop != null) _burnGlowTop.Transform.LocalScale = new Vector3(1, _burnGlowScale, 1);
    }

    private void ShowBurntPart() => _sparklerMesh?.Materials.FirstOrDefault()?.SetTextureArea(Vector2.One, new Vector2(_offset));
}
