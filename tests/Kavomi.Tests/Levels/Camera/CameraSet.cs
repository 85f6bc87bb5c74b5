using System.Numerics;
using Engine.CameraRig;
using Engine.Rendering;
using Modules.CameraSystem.CameraSystemCore;
using Modules.InputHandling;
using Ravura.Models.ClientServer.StartPack.Metadata;

namespace Kavomi.Tests.Levels;

/// <summary>The camera system as the app binds it, with a camera and a stick figure that stands at the anchor and looks along -Z.</summary>
internal sealed class CameraSet : IDisposable
{
    private readonly Dictionary<string, Delegate?> _gestures = [];

    public CameraSet()
    {
        var input = StandIn<IInputManager>.Create();
        // Reflection on an interface leaves out inherited events, so only those that IInputManager
        // itself declares are caught here.
        foreach (var name in typeof(IInputManager).GetEvents().Select(gesture => gesture.Name))
        {
            // The first handler is combined with null, which gives that handler alone; removing
            // the last one below leaves null, and Gesture then calls nothing.
            input.OnAdd(name, args => _gestures[name] = Delegate.Combine(_gestures.GetValueOrDefault(name), (Delegate)args[0]!));
            input.OnRemove(name, args => _gestures[name] = Delegate.Remove(_gestures.GetValueOrDefault(name), (Delegate)args[0]!));
        }

        var context = new SceneObject("Services");
        // Input has to be set before InstallBindings runs, because that binds the instance it
        // finds in the property.
        context.AddComponent<CameraInstaller>().Input = input.Object;
        context.AddComponent<ObjectContext>();
        new Container().InjectTree(context);
        Services = context.GetComponent<ObjectContext>()!.Container!;
        (Cameras, Templates) = (Services.Resolve<ICameraSystem>(), Services.Resolve<ICameraTemplatesManager>());

        Head = new SceneObject("Head", Figure.Transform);
        Head.Transform.LocalPosition = new Vector3(0, 1.4f, 0);
        Figure.Transform.EulerAngles = Anchor.EulerAngles = new Vector3(0, 180, 0);

        // The ids come as 40 down to 1, so a template's place in the list doesn't tell its id.
        Templates.SetupCameraAnimationTemplates(Enumerable.Range(1, 40).Reverse().Select(id => new CameraAnimationTemplate { Id = id }), 1);
        Cameras.Initialize();
        Cameras.Enable(true);
        Cameras.SetCameraComponents(Camera, Camera.SceneObject.AddComponent<RigBrain>());
        Cameras.SetCameraAnchor(Anchor);
        Cameras.ChangeCameraSetting(Setting);
        (Cameras.LookAt, Cameras.Follow) = (true, true);
        Cameras.SetTargets(Head, Figure);
        Cameras.SetupCameraSettingsStartValues();
        World.Step();
    }

    public AppWorld World { get; } = new();

    public Container Services { get; }

    public ICameraSystem Cameras { get; }

    public ICameraTemplatesManager Templates { get; }

    public Camera Camera { get; } = new SceneObject("Camera").AddComponent<Camera>();

    public SceneObject Figure { get; } = new("Figure");

    public SceneObject Head { get; }

    public Transform Anchor { get; } = new SceneObject("Anchor").Transform;

    public CameraSetting Setting { get; } = new()
    {
        Id = 1, OrbiRadiusStart = 5, OrbitRadiusMin = 1, OrbitRadiusMax = 8, OrbitRadiusMaxDefault = 8,
        FoVStart = 40, DepthOfFieldStart = 65,
    };

    public Vector3 Position => Camera.Transform.Position;

    public Vector3 HeadInPicture => Camera.WorldToViewport(Head.Transform.Position);

    public static void AssertNear(Vector3 expected, Vector3 actual, float tolerance = 0.002f) =>
        Assert.True(Vector3.Distance(expected, actual) < tolerance, $"expected {expected}, but it is {actual}");

    public static SceneObject AddScenery(Vector3 center, Vector3 size, string layer = "Environment")
    {
        var scenery = new SceneObject("Scenery") { Layer = Layers.Find(layer) };
        scenery.Transform.Position = center;
        scenery.AddComponent<Collider>().Size = size;
        return scenery;
    }

    /// <summary>
    /// The name is that of an event on IInputManager, and the values must fit its delegate in
    /// number and type. What a handler throws arrives wrapped in a TargetInvocationException.
    /// </summary>
    public void Gesture(string name, params object[] values) => _gestures.GetValueOrDefault(name)?.DynamicInvoke(values);

    public RecordedCameraAnimationClip Read(string text) => new(Services.Resolve<CameraAnimationConverter>().ConvertToClipData(text));

    public void Dispose()
    {
        // The log is copied before the world goes and judged after, so a failing assertion can't
        // keep the world from being disposed. A test that provokes errors has to take them out of
        // World.Logged first.
        var errors = World.Logged.Where(entry => entry.Kind is LogKind.Error or LogKind.Exception).Select(entry => entry.Text).ToArray();
        World.Dispose();
        Assert.Empty(errors);
    }

    private sealed class CameraInstaller : Installer
    {
        public IInputManager Input { get; set; } = null!;

        public override void InstallBindings()
        {
            Container.BindInstance(Input);
            new CameraSystemServicesBinding().Bind(Container);
        }
    }
}
