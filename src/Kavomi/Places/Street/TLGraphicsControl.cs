/*
 * Switches the green and the red lamp of a traffic light by the emission keyword of their
 * materials, which OnCreated looks up. Derived lights use FindLamp, Change and Light for further
 * lamps of their own.
 */
using Engine.Rendering;

namespace SharedAssetBundleScripts.Runtime.SetLocationScripts;

/// <summary>The lamps of a traffic light. Each is the second material of its renderer, lit by its emission.</summary>
public abstract class TLGraphicsControl : Component
{
    private const string EMISSION = "_EMISSION";
    private const int LAMP = 1;

    [Optional] private Texture? _greenG;
    [Optional] private Texture? _redG;
    [Optional] private MeshRenderer? _mshG;
    [Optional] private MeshRenderer? _mshR;

    private Material? _greenMat, _redMat;

    public virtual void ChangeGreen(bool greenState) => Change(_greenMat, _greenG, greenState);

    /// <summary>
    /// Looks the lamp up itself if OnCreated has not filled the field yet.
    /// </summary>
    public void ChangeRed(bool redState) => Change(_redMat ??= FindLamp(_mshR), _redG, redState);

    /// <summary>For blinking, which nobody else hears of.</summary>
    public void ChangeGreenEmission(bool enable) => Light(_greenMat, enable);

    protected override void OnCreated() => (_greenMat, _redMat) = (FindLamp(_mshG), FindLamp(_mshR));

    /// <summary>
    /// Null if the renderer is missing or has fewer than two materials; Change and Light then do
    /// nothing.
    /// </summary>
    protected static Material? FindLamp(MeshRenderer? renderer) => renderer?.Materials.ElementAtOrDefault(LAMP);

    protected static void Change(Material? lamp, Texture? glow, bool isOn)
    {
        Light(lamp, isOn);
        if (isOn) lamp?.SetTexture("_EmissionMap", glow);
    }

    protected static void Light(Material? lamp, bool isOn)
    {
        if (isOn) lamp?.EnableKeyword(EMISSION);
        else lamp?.DisableKeyword(EMISSION);
    }
}
