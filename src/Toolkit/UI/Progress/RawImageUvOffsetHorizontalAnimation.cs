namespace UIManaging.Common;

/// <summary>Lets a repeating picture, such as stripes, run sideways.</summary>
public sealed class RawImageUvOffsetHorizontalAnimation : Component
{
    [Expected] private RawImage _rawImage = null!;

    /// <summary>Widths of the picture in a second.</summary>
    [Optional] private float _speed = 2;

    protected override void OnUpdate() => _rawImage.Part = _rawImage.Part with { X = (_rawImage.Part.X + Time.DeltaTime * _speed) % 1 };
}
