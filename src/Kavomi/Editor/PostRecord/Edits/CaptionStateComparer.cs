using Extensions;
using Models;
using Ravura.Models.ClientServer.Level.Full;

namespace UIManaging.Pages.PostRecordEditor;

/// <summary>Notices captions that were changed or deleted, but none that were added.</summary>
public sealed class CaptionStateComparer() : BaseAssetStateComparer(DbModelType.Caption)
{
    private CaptionFullInfo[] _original = [];
    private bool _onlyCompareTextContent;

    /// <summary>Then the first caption decides alone, and an emptied text is no change.</summary>
    public void EnableOnlyCompareText(bool enable) => _onlyCompareTextContent = enable;

    public override void SaveState(Event targetEvent) => _original = [.. (targetEvent.Caption ?? []).Select(caption => caption.Clone())];

    protected override bool CheckInternal(Event targetEvent)
    {
        foreach (var saved in _original)
        {
            if (targetEvent.GetCaption(saved.Id) is not { } current) return true;
            if (_onlyCompareTextContent) return current.Text != saved.Text && !string.IsNullOrEmpty(current.Text);
            if (!LookOf(current).Equals(LookOf(saved))) return true;
        }

        return false;
    }

    private static object LookOf(CaptionFullInfo caption) => (
        caption.Text, caption.FontId, caption.FontSize, caption.PositionX, caption.PositionY, caption.RotationDegrees, caption.TextColor,
        caption.BackgroundColor, caption.TextColorRgb, caption.BackgroundColorRgb, caption.TextAlignment);
}
