namespace Engine;

/// <summary>The microphones and cameras that can be used. A test sets a list of its own.</summary>
public sealed class MediaDevices(IReadOnlyList<MediaDevice>? fixedList)
{
    public MediaDevices() : this(null) { }

    public static MediaDevices Current => World.Current.Get<MediaDevices>();

    /// <summary>Looks anew at every call, since devices come and go.</summary>
    public IEnumerable<MediaDevice> Query(Func<MediaDevice, bool> filter) => (fixedList ?? FindAll()).Where(filter);

    private static IEnumerable<MediaDevice> FindAll()
    {
        foreach (var microphone in SystemMicrophone.FindAll()) yield return microphone;

        // Machines without a camera can name a film instead.
        if (Environment.GetEnvironmentVariable("KAVOMI_CAMERA") is { Length: > 0 } film)
        {
            yield return new FilmCamera(film, World.Current.Clock);
            yield break;
        }

        foreach (var camera in SystemCamera.FindAll()) yield return camera;
    }
}
