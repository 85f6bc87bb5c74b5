namespace Engine.Tests.Video;

/// <summary>Tests that count the running decoders: one after the other.</summary>
[CollectionDefinition("ffmpeg", DisableParallelization = true)]
public class FFmpegCollection;
