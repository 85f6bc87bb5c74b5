/*
 * Puts a mark at an element's left edge and gives it that element's width, at once or by a tween.
 * Both ways go through the local function Place, so position and width change in step.
 */
using System.Numerics;
using Engine.Tweens;

namespace Engine.UI;

public static class SelectionMark
{
    /// <summary>Brings a mark to the chosen one of several elements, along its row, and gives it the same width.</summary>
    public static void SlideTo(this RectTransform mark, RectTransform chosen, bool isAnimated)
    {
        LayoutQueue.RebuildAll();
        var area = chosen.GetWorldRect();
        // Distance from the parent's left edge: a local X of -20 with XMin at -50 gives 30.
        var start = mark.ParentRect!.InverseTransformPoint(new Vector3(area.Min, 0)).X - mark.ParentRect.Rect.XMin;
        // Must come before the current place is read, so that a new slide starts where the
        // interrupted one stopped.
        MotionRunner.KillAllOf(mark);
        var (from, to, moved) = (new Vector2(mark.AnchoredPosition.X, mark.Width), new Vector2(start, area.Width), 0f);
        if (!isAnimated)
        {
            Place(1f);
            return;
        }

        Tween.To(() => moved, Place, 1f, Look.Current.GetNumber("usual")).For(mark).InRealTime().With(Look.Current.GetEase("move")).Play();

        void Place(float amount)
        {
            moved = amount;
            var place = Vector2.Lerp(from, to, amount);
            mark.AnchoredPosition = mark.AnchoredPosition with { X = place.X };
            mark.SetWidth(place.Y);
        }
    }
}
