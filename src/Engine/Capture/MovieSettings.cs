namespace Engine;

/// <summary>How a movie is encoded. A bit rate of 0 leaves the choice to the encoder.</summary>
internal sealed record MovieSettings(PictureSize Source, PictureSize Size, int FrameRate, int AverageBitRate, int MaxBitRate);
