/*
 * Puts a watermark on the picture of one camera by means of a CameraPass that calls Draw after
 * rendering. The owner sets camera, watermark, texture, orientation and opacity in any order and
 * turns the pass on or off with Switch. Draw reads them anew at each call, so a change shows at
 * the next drawing without another Switch.
 */
using Engine.Rendering;
using Ravura.Models.ClientServer.StartPack.Metadata;

namespace Modules.WatermarkManagement;

/// <summary>Draws a watermark over everything that one camera has drawn.</summary>
internal sealed class WatermarkRenderPass
{
    private readonly Material _material = new("watermark") { Blending = Blending.Alpha, IsTwoSided = true };
    private readonly CameraPass _pass;

    public WatermarkRenderPass() => _pass = new CameraPass(Draw);

    public Camera? TargetCamera { get; set; }

    public Watermark? Watermark { get; set; }

    public Texture? Texture { get; set; }

    public VideoOrientation Orientation { get; set; }

    public float Opacity { get; set; } = 1;

    public void Switch(bool isOn)
    {
        // Stopping first makes it harmless to switch on twice in a row.
        _pass.Stop();
        if (isOn) _pass.Start(CameraPass.AFTER_RENDERING);
    }

    private void Draw(Camera camera, DrawList list)
    {
        if (camera != TargetCamera || Texture == null) return;
        // A watermark without a position for the current orientation is not drawn.
        if (Watermark?.Positions?.Find(each => each.VideoOrientation == Orientation) is not { } position) return;

        _material.SetTexture("_MainTex", Texture);
        _material.SetFloat("_Opacity", Opacity);
        _material.SetFloat("_OffsetX", position.OffsetX);
        _material.SetFloat("_OffsetY", position.OffsetY);
        _material.SetFloat("_Scale", position.Scale);
        _material.SetFloat("_TextureAspect", (float)Texture.Width / Texture.Height);
        _material.SetFloat("_ScreenAspect", camera.Aspect);
        list.AddOverlay(_material);
    }
}
