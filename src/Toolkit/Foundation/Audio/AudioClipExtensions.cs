namespace Extensions;

public static class AudioClipExtensions
{
    /// <summary>A new clip with what sounds between the two moments.</summary>
    public static AudioClip ExtractPiece(this AudioClip clip, float startFromSec, float endSec)
    {
        var start = (int)(clip.Frequency * startFromSec);
        var end = (int)(clip.Frequency * endSec);
        var values = new float[(end - start) * clip.Channels];
        clip.GetData(values, start);
        return clip.CreateAudioClip(values);
    }

    /// <summary>A new clip of other values, which are interleaved by channel, and otherwise like the source.</summary>
    public static AudioClip CreateAudioClip(this AudioClip sourceClip, float[] newClipSampleData)
    {
        var channels = sourceClip.Channels;
        var clip = new AudioClip(sourceClip.Name, newClipSampleData.Length / channels, channels, sourceClip.Frequency);
        clip.SetData(newClipSampleData);
        return clip;
    }
}
