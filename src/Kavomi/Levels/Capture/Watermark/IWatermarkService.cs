using Engine.Rendering;
using Ravura.Models.ClientServer.StartPack.Metadata;

namespace Modules.WatermarkManagement;

/// <summary>Draws the mark of a level's brand over the picture of one camera.</summary>
public interface IWatermarkService
{
    float Opacity { get; set; }

    /// <summary>Set it before the property: it chooses the image.</summary>
    bool IsLandscape { get; set; }

    void SetRenderState(bool render);

    void SetTargetCamera(Camera? camera);

    /// <summary>Loads the property's image, which must have been fetched.</summary>
    void SetIntellectualProperty(IntellectualProperty property);

    Task FetchWaterMarks();

    Task FetchWaterMark(IntellectualProperty property);

    void ReleaseWatermarkTexture();
}
