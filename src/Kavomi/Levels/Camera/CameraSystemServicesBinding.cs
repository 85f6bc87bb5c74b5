/*
 * Registers the services behind the level camera in two groups: BindCameraSystem takes the rig,
 * its targets, animation, shake and depth of field, and Bind adds gestures, settings, focus curves
 * and formation angles on top. Two of the bindings are assets loaded by resource path, so whoever
 * moves such an asset has to change its constant here. Bind ends with the order in which animator,
 * gestures and rig controller run.
 */
using Engine.CameraRig;
using Engine.Files;
using Modules.LevelManaging.Editing.CameraManaging;

namespace Modules.CameraSystem.CameraSystemCore;

internal sealed class CameraSystemServicesBinding : IServiceBinder
{
    private const string FOCUS_CURVES_PATH = "ScriptableObjects/Camera Focus Curves";
    private const string SPAWN_FORMATION_CAMERA_SETUP_PATH = "ScriptableObjects/Spawn Formation Angles Setup";

    public void Bind(Container container)
    {
        BindCameraSystem(container);

        container.Bind<CameraInputController>();
        container.Bind<CameraSettingProvider>();
        container.Bind<CameraFocusAnimationCurveProvider>().From(_ => Resources.Load<CameraFocusAnimationCurveProvider>(FOCUS_CURVES_PATH));
        container.Bind<SpawnFormationCameraSetup>().From(_ => Resources.Load<SpawnFormationCameraSetup>(SPAWN_FORMATION_CAMERA_SETUP_PATH));
        container.Bind<SpawnFormationCameraAngleProvider>();
        container.Bind<CameraSpawnFormationControl>();
        container.Bind<CameraAnimationFrameProvider>();
        container.Bind<PreviousEventLastCameraFrameProvider>();

        // A gesture wins over an animation of the same frame, and the rig comes after all who steer it.
        container.SetOrder<CameraAnimator>(1);
        container.SetOrder<CameraInputController>(2);
        container.SetOrder<FreeLookRigController>(3);
    }

    /// <summary>
    /// Needs nothing from Bind, so the camera system can also be registered without the gestures
    /// and the editing services.
    /// </summary>
    internal static void BindCameraSystem(Container container)
    {
        container.Bind<CameraSystem>();
        container.Bind<FreeLookRig>().AsSelf().FromNewObject("FreeLookCamera");
        container.Bind<FreeLookRigController>();
        container.Bind<RigTargets>();
        container.Bind<TransformBasedController>();
        container.Bind<CameraSettingControl>();
        container.Bind<CameraRaycastHandler>();
        container.Bind<CameraDofManager>();
        // Its work hangs on an event that it subscribes to in its constructor, so it has to exist
        // even if nobody asks for it.
        container.Bind<CameraDofUpdater>().Eager();
        container.Bind<CameraNoiseProfileHandler>();
        container.Bind<CameraAnimator>();
        container.Bind<AnimationPlayingManager>();
        container.Bind<CameraAnimationConverter>();
        container.Bind<CameraAnimationRecorder>();
        container.Bind<CameraAnimationSaver>();
        container.Bind<CameraAnimationPropsReplacer>();
        container.Bind<CameraAnimationHolder>();
        container.Bind<CameraTemplatesManager>();
    }
}
