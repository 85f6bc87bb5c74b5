/*
 * Ties a caption's model to the view that draws it. Init stores the model and the canvas, then
 * writes the model's values to the view. Later changes come in two steps: RefreshModel swaps the
 * model, and ForceRefresh draws it.
 */
using Engine.Rendering;
using Extensions;
using Ravura.Models.ClientServer.Level.Full;

namespace Modules.LevelManaging.Assets;

/// <summary>A canvas with one text, drawn over a camera's finished picture, so that filters leave it alone.</summary>
public sealed class CaptionAsset : SceneObjectAsset<CaptionFullInfo>, ICaptionAsset
{
    public override DbModelType AssetType => DbModelType.Caption;

    public CaptionView CaptionView { get; private set; } = null!;

    /// <summary>
    /// Can be asked before Init, and then says false.
    /// </summary>
    public bool IsViewActive => CaptionView != null && CaptionView.SceneObject.IsActiveInHierarchy;

    public void Init(CaptionFullInfo representation, CaptionView captionView)
    {
        // Must come first, since ForceRefresh reads the represented model. The canvas, not the
        // text within it, becomes the asset's scene object.
        BasicInit(representation, captionView.Canvas.SceneObject);
        CaptionView = captionView;
        captionView.SetTargetCaptionId(representation.Id);
        ForceRefresh();
    }

    public void SetCamera(Camera? camera)
    {
        CaptionView.Canvas.Camera = camera;
        // The position is a share of the picture, so it is worked out anew for the new camera.
        CaptionView.SetNormalizedPosition(RepresentedModel.GetNormalizedPosition());
    }

    public void ForceRefresh()
    {
        var model = RepresentedModel;
        CaptionView.Text = model.Text ?? "";
        CaptionView.SetAlignment(model.TextAlignment);
        CaptionView.SetRotation(model.RotationDegrees.ToKilo());
        CaptionView.SetFontSize(model.FontSize.ToKilo());
        CaptionView.SetColor(model.GetTextColor());
        CaptionView.SetNormalizedPosition(model.GetNormalizedPosition());
    }

    public void RefreshModel(CaptionFullInfo model)
    {
        // Another id would turn this asset into a different caption while the view still reports
        // the old one on a click.
        if (model.Id != Id) throw new InvalidOperationException("Failed to refresh caption model. Ids must be equal");

        BasicInit(model);
    }

    public override void CleanUp() => SceneObject.Destroy();

    /// <summary>Captions that have no id yet are all different.</summary>
    public override bool Equals(object? obj) => Id == 0 ? ReferenceEquals(this, obj) : base.Equals(obj);

    /// <summary>
    /// Equals is only stricter than the base's, so the base's hash still fits.
    /// </summary>
    public override int GetHashCode() => base.GetHashCode();
}
