/*
 * Measures three dressed, animated figures, first by themselves and then in a place, on an
 * offscreen window. Print builds the window, world, camera and figures, then measures the memory
 * taken by opening a bundle, the bytes allocated by animating, the processor time against
 * BareDrawing, and the frame rate in the place. CompareWithBareCalls reduces the camera to a plain
 * picture, and MeasureStage sets it up again. MeasureStage must come last, since the place it
 * loads stays in the world and would add to the other figures.
 */
using System.Diagnostics;
using System.Numerics;
using Engine;
using Engine.Rendering;
using Engine.Windowing;
using Silk.NET.OpenGL;

/// <summary>What characters in a place cost: against bare OpenGL calls with the same triangles, and as people see them.</summary>
internal static class StageFigures
{
    private const int FRAMES = 25;

    private static readonly string FILES = Path.Combine(WorldSettings.FindContent(), "files");

    public static void Print()
    {
        using var window = new GameWindow("Bench", 100, 100, offscreen: true);
        using var world = new World(new WorldSettings(WorldSettings.FindContent(), Path.GetTempPath(), new FixedTimeSource(1 / 30.0)));
        var camera = new SceneObject("Camera").AddComponent<Camera>();
        camera.Transform.Position = new Vector3(0, 1, -4.5f);
        camera.Target = new RenderTexture(720, 1280);
        Animator[] figures = [MakeFigure(-0.8f, 5208), MakeFigure(0, 5101), MakeFigure(0.8f, 5207)];

        MeasureOpening();
        MeasureMemory(world, figures);
        CompareWithBareCalls(window, world, camera);
        MeasureStage(window, world, camera);
    }

    private static AssetBundle Open(string kind, int id) => AssetBundle.Open(Path.Combine(FILES, kind, id.ToString(), "MainFile.bundle"));

    private static Animator MakeFigure(float x, int hair)
    {
        // The bundle's object is copied, so that the three figures can be dressed and placed
        // apart.
        var figure = Open("UmaBundle", 1).LoadAll<SceneObject>()[0].Copy().GetComponent<Figure>()!;
        figure.Transform.Position = new Vector3(x, 0, 0);
        figure.Transform.EulerAngles = new Vector3(0, 180, 0);
        foreach (var item in new[] { hair, 11142, 12101, 14101 }) figure.Wear(Open("UmaBundle", item).LoadAll<SceneObject>()[0]);
        var animator = figure.GetComponent<Animator>()!;
        animator.Clip = Open("BodyAnimation", 203).LoadAll<AnimationClip>()[0];
        return animator;
    }

    private static void MeasureOpening()
    {
        var path = Path.Combine(FILES, "SetLocationBundle/1/MainFile.bundle");
        // Opened and unloaded once beforehand, so that what the first opening sets up once is not
        // counted.
        Open("SetLocationBundle", 1).Unload(withObjects: true);
        var before = GC.GetAllocatedBytesForCurrentThread();
        var bundle = Open("SetLocationBundle", 1);
        // A bundle of 20,480 KB may allocate up to 2,048 KB on this thread; other threads are not
        // counted.
        Report($"opening a bundle of {new FileInfo(path).Length / 1024} KB, share of it in memory",
            (GC.GetAllocatedBytesForCurrentThread() - before) / (double)new FileInfo(path).Length, 0.1);
        // Unloaded with its objects, since MeasureStage opens the same bundle again.
        bundle.Unload(withObjects: true);
    }

    private static void MeasureMemory(World world, Animator[] figures)
    {
        // Ten frames pass first, so that the counter below sees the repeated work and not what the
        // figures set up once.
        for (var i = 0; i < 10; i++) world.Step();
        var before = GC.GetAllocatedBytesForCurrentThread();
        foreach (var animator in figures) animator.Advance(1 / 30f);
        Report("bytes allocated by moving three figures", GC.GetAllocatedBytesForCurrentThread() - before, 0);
    }

    private static void CompareWithBareCalls(GameWindow window, World world, Camera camera)
    {
        // One sample, no post-processing and a black background bring the renderer's work close to
        // what BareDrawing does.
        Camera.Quality = new RenderQuality { Samples = 1 };
        camera.HasPostProcessing = false;
        camera.Background = Color.BLACK;
        var meshes = world.Scenes.Lasting.Roots.SelectMany(root => root.GetComponentsInChildren<SkinnedMeshRenderer>())
            .Select(renderer => renderer.Mesh!).ToArray();
        // Three indexes make a triangle and three figures share the sum, hence 9: 270,000 indexes
        // are 30,000 triangles a figure.
        Console.WriteLine($"  {meshes.Sum(mesh => mesh.Parts.Sum(part => part.Length)) / 9} triangles a figure");

        // Made after the settings above, since its constructor collects the draw list once and
        // keeps it for every Draw.
        var bare = new BareDrawing(window, camera);
        var (drawn, plain) = (double.MaxValue, double.MaxValue);

        // In turns and by processor time, so that other work on the machine hits both alike.
        for (var i = 0; i < FRAMES; i++)
        {
            drawn = Math.Min(drawn, ProcessorTimeOf(() =>
            {
                world.Step();
                window.GL.Finish();
            }));
            plain = Math.Min(plain, ProcessorTimeOf(bare.Draw));
        }

        Report("three moving figures, processor time over bare calls with the same triangles", drawn / plain, 1.4);
    }

    private static void MeasureStage(GameWindow window, World world, Camera camera)
    {
        var place = Open("SetLocationBundle", 1);
        place.LoadScene(place.ScenePaths.Last());
        Camera.Quality = RenderQuality.SuitedTo(window);
        camera.HasPostProcessing = true;
        // Takes back the black background of the comparison.
        camera.Background = null;
        // As in the app, the next frame is prepared while this one is still drawn.
        var tenFrames = BestOf(() =>
        {
            for (var i = 0; i < 10; i++) world.Step();
            window.GL.Finish();
        });
        var processorTime = Enumerable.Range(0, 5).Min(_ => ProcessorTimeOf(() =>
        {
            world.Step();
            window.GL.Finish();
        }));
        Console.WriteLine($"  {processorTime:0} ms of processor time for a frame on the roof terrace");
        // Ten frames in 250 ms give 10,000 / 250 = 40 a second; isLeast makes 30 a lower bound.
        Report("frames a second on the roof terrace at 720 × 1280", 10_000 / tenFrames, 30, isLeast: true);
    }

    /// <summary>
    /// Runs draw once untimed and four times timed. CpuUsage covers the whole process, user and
    /// system time, so work on other threads counts too: 20 ms over four runs give 5.
    /// </summary>
    private static double ProcessorTimeOf(Action draw)
    {
        const int TIMES = 4;
        draw();
        var before = Environment.CpuUsage.TotalTime;
        for (var i = 0; i < TIMES; i++) draw();
        return (Environment.CpuUsage.TotalTime - before).TotalMilliseconds / TIMES;
    }

    /// <summary>The shortest of many frames, in ms: what else runs on the machine only makes frames longer.</summary>
    private static double BestOf(Action draw)
    {
        // Five runs go untimed before the FRAMES timed ones, so that first-time work does not
        // count.
        for (var i = 0; i < 5; i++) draw();
        return Enumerable.Range(0, FRAMES).Min(_ =>
        {
            var start = Stopwatch.GetTimestamp();
            draw();
            return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        });
    }

    /// <summary>
    /// The same vertices uploaded, and drawn with the same shaders and textures into a picture of the same size: what no renderer can save.
    /// </summary>
    private sealed class BareDrawing
    {
        private readonly GameWindow _window;
        private readonly ShaderLibrary _shaders;
        private readonly Engine.Texture _white = new(1, 1);
        private readonly RenderTarget _picture;
        private readonly RenderTexture _target;
        private readonly DrawList _list;
        private readonly uint _buffer;
        private readonly byte[] _vertices;

        public BareDrawing(GameWindow window, Camera camera)
        {
            (_window, _target, _list) = (window, camera.Target!, SceneDrawing.Current.Collect(camera));
            _shaders = new ShaderLibrary(window);
            _picture = new RenderTarget(window, _target.Width, _target.Height, 1, hasDepth: true);
            _buffer = window.GL.GenBuffer();
            // Room for the largest mesh at 24 bytes a vertex, so that one array serves all items.
            // Its bytes stay zero: the upload is there for its cost, and the drawing reads the
            // pose's vertex array instead.
            _vertices = new byte[_list.Items.ToArray().Max(item => item.Mesh.Positions.Length) * 24];
        }

        public void Draw()
        {
            var gl = _window.GL;
            // The renderer runs in turns with this method and leaves its own OpenGL state behind.
            GraphicsState.Reset(gl);
            gl.FrontFace(FrontFaceDirection.CW);
            gl.BindFramebuffer(FramebufferTarget.Framebuffer, _picture.Framebuffer);
            gl.Viewport(0, 0, (uint)_picture.Width, (uint)_picture.Height);
            gl.Clear(ClearBufferMask.ColorBufferBit | ClearBufferMask.DepthBufferBit);
            foreach (ref readonly var item in _list.Items)
            {
                gl.BindBuffer(BufferTargetARB.ArrayBuffer, _buffer);
                gl.BufferData<byte>(
                    BufferTargetARB.ArrayBuffer, _vertices.AsSpan(0, item.Mesh.Positions.Length * 24), BufferUsageARB.StreamDraw);
                // Needs a pose on each item, so the list has to be collected while the figures are
                // alone in the scene.
                gl.BindVertexArray(item.Pose!.GetVertexArray(_window));
                for (var part = 0; part < item.Materials.Length; part++)
                {
                    Use(item.Materials[part]);
                    item.Mesh.GetGpu(_window).Draw(part);
                }
            }

            // The picture goes on to the camera's target at the same size, so that this copy
            // counts here as well.
            gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, _picture.Framebuffer);
            gl.BindFramebuffer(FramebufferTarget.DrawFramebuffer, _target.GetFramebuffer(_window));
            gl.BlitFramebuffer(0, 0, _picture.Width, _picture.Height, 0, 0, _picture.Width, _picture.Height,
                ClearBufferMask.ColorBufferBit, BlitFramebufferFilter.Nearest);
            // Waits for the drawing, as the other side of the comparison does, so that both times
            // cover finished pictures.
            gl.Finish();
        }

        private void Use(Material material)
        {
            // No lamp shines here, so that the renderer chooses the same variant.
            var program = _shaders.Get(material.Shader, material.KeywordText, material.Shader == Material.LIT ? "FAR" : "");
            program.Use();
            program.Set("Model", Matrix4x4.Identity);
            program.Apply(material, SceneDrawing.Current.Settings.Globals, _white, sampler: 0);
        }
    }
}
