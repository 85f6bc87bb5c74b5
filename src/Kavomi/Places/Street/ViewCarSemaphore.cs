/*
 * Adds a yellow lamp and an arrow to the red and green ones, and tells listeners when the green or
 * the arrow is switched.
 */
using Engine.Rendering;

namespace SharedAssetBundleScripts.Runtime.SetLocationScripts;

/// <summary>A traffic light for cars, with an arrow for those who turn.</summary>
[Downloadable]
public sealed class ViewCarSemaphore : TLGraphicsControl
{
    [Optional] private Texture? _yellowG;
    [Optional] private Texture? _arrowG;
    [Optional] private MeshRenderer? _mshY;
    [Optional] private MeshRenderer? _mshA;

    private Material? _yellowMat, _arrowMat;

    public event Action<bool>? OnCarGreenChanged;

    public event Action<bool>? OnArrowChanged;

    public override void ChangeGreen(bool greenState)
    {
        base.ChangeGreen(greenState);
        // Raised after the lamp is set, and on each call, even if the state stays the same.
        OnCarGreenChanged?.Invoke(greenState);
    }

    public void ChangeYellow(bool yellowState) => Change(_yellowMat, _yellowG, yellowState);

    public void ChangeArrow(bool arrowState)
    {
        Change(_arrowMat, _arrowG, arrowState);
        OnArrowChanged?.Invoke(arrowState);
    }

    /// <summary>
    /// Changes the lamp alone: OnArrowChanged is not raised, so listeners keep the state that
    /// ChangeArrow last gave.
    /// </summary>
    public void ChangeArrowEmission(bool enable) => Light(_arrowMat, enable);

    protected override void OnCreated()
    {
        base.OnCreated();
        (_yellowMat, _arrowMat) = (FindLamp(_mshY), FindLamp(_mshA));
    }
}
