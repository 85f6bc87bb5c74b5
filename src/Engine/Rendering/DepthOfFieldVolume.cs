namespace Engine.Rendering;

/// <summary>How a lens blurs what is not in focus.</summary>
public sealed class DepthOfFieldProfile : DataAsset
{
    /// <summary>Metres at which the picture is sharp.</summary>
    [Optional] public float FocusDistance { get; set; }

    /// <summary>Longer lenses blur more, 0 to 250.</summary>
    [Optional] public float FocalLength { get; set; }

    /// <summary>How much darker that is which is not sharp, 0 to 1.</summary>
    [Optional] public float Dimming { get; set; }
}

/// <summary>While it is enabled, its lens replaces that of every camera with post-processing.</summary>
public sealed class DepthOfFieldVolume : Component
{
    [Expected] public DepthOfFieldProfile Profile { get; set; } = null!;

    protected override void OnEnabled() => SceneDrawing.Current.DepthOfField = this;

    protected override void OnDisabled()
    {
        if (ReferenceEquals(SceneDrawing.Current.DepthOfField, this)) SceneDrawing.Current.DepthOfField = null;
    }
}
