/*
 * Holds the fixed numbers that the rig, its composers and the axis limits share. They are
 * constants, so an assembly that uses them has the values compiled in and must be rebuilt after a
 * change.
 */
namespace Modules.CameraSystem.CameraSystemCore;

public static class CameraSystemConstants
{
    public static class FreeLookCamera
    {
        public const float DOF_MAX = 250;
        public const float DOF_MIN = 0;
        public const float DOF_DEFAULT = 65;
        public const float FAR_CLIP_PLANE = 200000;
        public const float NEAR_CLIP_PLANE = 0.1f;
        public const float HEADING_BIAS = 180;
        public const float X_AXIS_MIN = 0;
        public const float X_AXIS_MAX = 360;
    }

    public static class CameraComposer
    {
        public const float DEAD_ZONE_HEIGHT = 0.1f;
        public const float DEAD_ZONE_WIDTH = 0.2f;
        public const float SCREEN_Y = 0.35f;
    }
}
