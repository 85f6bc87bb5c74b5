using System.Collections;
using Engine.Rendering;

namespace Modules.CameraCapturing;

/// <summary>Takes snapshots of what the cameras show and encodes them as an animated GIF, off the main thread.</summary>
public sealed class CaptureTheGIF : Component
{
    private const string EXTENSION = ".gif";

    public static CaptureTheGIF Instance => World.Current.Scenes.FindComponent<CaptureTheGIF>() ?? CreateInstance();

    /// <summary>A capture into a file is under way.</summary>
    public bool IsRunning { get; private set; }

    /// <summary>A new file in a folder of the user's data; a name that is taken gets a number.</summary>
    public static FileStream MakeFile(string dirName, string name)
    {
        var stem = Path.Combine(Directory.CreateDirectory(Path.Combine(World.Current.Settings.DataFolder, dirName)).FullName, name);
        var path = stem + EXTENSION;
        for (var number = 0; File.Exists(path); number++) path = stem + number + EXTENSION;
        return File.Create(path);
    }

    /// <summary>The caller releases the texture.</summary>
    public static RenderTexture Snapshot(int width, int height)
    {
        var snapshot = new RenderTexture(width, height);
        foreach (var camera in Camera.All.OrderBy(camera => camera.Depth))
        {
            (var target, camera.Target) = (camera.Target, snapshot);
            camera.Render();
            camera.Target = target;
        }

        return snapshot;
    }

    /// <summary>Releases the snapshots, also when the file cannot be written.</summary>
    public static async Task MakeGif(IReadOnlyList<RenderTexture> snapshots, float frameLength, Stream output)
    {
        try
        {
            var encoder = new GifEncoder(output, snapshots[0].Width, snapshots[0].Height, frameLength);
            foreach (var snapshot in snapshots)
            {
                var pixels = await snapshot.ReadPixelsAsync();
                await Task.Run(() => encoder.AddFrame(pixels));
            }

            encoder.Finish();
        }
        finally
        {
            foreach (var snapshot in snapshots) snapshot.DestroyNow();
        }
    }

    public async Task Capture(int frames, int width, int height, float frameRate, string dir, string name, bool lockFramerate)
    {
        IsRunning = true;
        try
        {
            using var gif = new MemoryStream();
            await Capture(frames, width, height, frameRate, gif, lockFramerate);
            await using var file = MakeFile(dir, name);
            await file.WriteAsync(gif.ToArray());
        }
        finally
        {
            IsRunning = false;
        }
    }

    /// <param name="lockFramerate">Each frame of the program takes the time of one frame of the GIF, however long it really takes.</param>
    public async Task Capture(int frames, int width, int height, float frameRate, Stream stream, bool lockFramerate)
    {
        var snapshots = new List<RenderTexture>();
        var clock = World.Current.Clock;
        var outsideTime = clock.Source;
        if (lockFramerate) clock.Source = new FixedTimeSource(1.0 / (int)frameRate);

        await StartRoutine(TakeSnapshots());
        await MakeGif(snapshots, 1 / frameRate, stream);

        IEnumerator TakeSnapshots()
        {
            for (var due = Time.Now; snapshots.Count < frames; due += 1 / frameRate)
            {
                while (!lockFramerate && Time.Now < due) yield return null;
                yield return Wait.EndOfFrame;
                snapshots.Add(Snapshot(width, height));
            }

            if (!lockFramerate) yield break;

            // What has passed outside since then must not come as one huge step.
            outsideTime.NextStep();
            clock.Source = outsideTime;
        }
    }

    protected override void OnCreated()
    {
        if (ReferenceEquals(Instance, this)) return;

        Log.Error("there is already an instance of CaptureTheGIF");
        SceneObject.Destroy();
    }

    private static CaptureTheGIF CreateInstance()
    {
        var holder = new SceneObject(nameof(CaptureTheGIF));
        holder.SurviveSceneLoads();
        return holder.AddComponent<CaptureTheGIF>();
    }
}
