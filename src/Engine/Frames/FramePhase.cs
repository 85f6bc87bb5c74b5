namespace Engine;

/// <summary>The steps of one frame, in their order.</summary>
public enum FramePhase
{
    Input,
    Posted,
    Layout,
    Started,
    Physics,
    Update,
    Tick,
    Tweens,
    Routines,
    Animators,
    Figures,
    LateUpdate,
    LateTick,
    CameraRig,
    CameraUpdated,
    FinalLayout,
    DrawScene,
    Draw,
    EndOfFrame,
    Destruction,
}
