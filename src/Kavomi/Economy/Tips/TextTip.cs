/*
 * Places a text bubble next to its target anew in each late update while the tip is shown, so it
 * follows a target that scrolls. PositionateTip picks a side, puts the bubble there, then pushes
 * it back from the screen's edge; subclasses decide what completes the tip.
 */
using System.Numerics;
using TipsManagment.Args;

namespace TipsManagment;

/// <summary>A bubble of text that sits beside its target and follows it.</summary>
public abstract class TextTip : BaseTip
{
    private const float SCREEN_MARGIN = 24;

    [Expected] protected Label _textUI = null!;
    [Expected] private CanvasGroup _canvasGroup = null!;
    [Optional] private RectTransform? _arrow;

    public string Text => Args.Text;

    public override void Init(TipArgs args)
    {
        base.Init(args);
        SetupText(args.Text);
    }

    protected virtual void SetupText(string text) => _textUI.Text = text;

    protected override void PositionateTip()
    {
        var isInView = TargetOnScreen();
        // Only made transparent, not inactive, so that the updates go on and the bubble returns
        // with its target.
        _canvasGroup.Alpha = isInView ? 1 : 0;
        if (!isInView) return;

        LayoutQueue.Rebuild(RTransform);
        var target = TargetTransform!.GetWorldRect();
        // Centre to centre: a target 100 wide, a bubble 300 wide and an offset of 10 give 210
        // along X.
        var distance = (target.Size + RTransform.Size) / 2 + Args.Offset;
        var direction = DirectionOf(Args.ForcePosition == RelativePosition.None ? ChooseSide(target.Center, distance) : Args.ForcePosition);

        // Along the target's edge the bubble gives way to the screen's edge, while the arrow stays at the target.
        var ideal = target.Center + direction * distance;
        var room = RTransform.Size / 2 + new Vector2(SCREEN_MARGIN);
        // The last factor is zero along the direction, so the bubble never slides onto its target.
        // Beside a target, an ideal Y of 50 with room for 124 shifts it up by 74, and the arrow
        // down by 74.
        var shift = (Vector2.Clamp(ideal, room, Screen.SIZE - room) - ideal) * (Vector2.One - Vector2.Abs(direction));
        Transform.Position = new Vector3(ideal + shift, 0);
        if (_arrow != null) _arrow.AnchoredPosition = -direction * RTransform.Size / 2 - shift;
    }

    private static RelativePosition ChooseSide(Vector2 center, Vector2 distance)
    {
        // Left wins if the bubble fits there, then right; below and above are for targets with
        // room on neither side.
        if (center.X > distance.X) return RelativePosition.Left;
        if (center.X + distance.X < Screen.WIDTH) return RelativePosition.Right;
        return center.Y > distance.Y ? RelativePosition.Bottom : RelativePosition.Top;
    }

    private static Vector2 DirectionOf(RelativePosition side) => side switch
    {
        RelativePosition.Top => Vector2.UnitY,
        RelativePosition.Bottom => -Vector2.UnitY,
        RelativePosition.Right => Vector2.UnitX,
        _ => -Vector2.UnitX,
    };
}
