using Extensions;
using Models;
using Ravura.Models.ClientServer.Level.Full;

namespace UIManaging.Pages.PostRecordEditor;

/// <summary>Notices captions that were changed or deleted, but none that were added.</summary>
public sealed class CaptionStateComparer() : BaseAssetStateComparer(DbModelType.Caption)
{
    private CaptionFullInfo[] _original = [];
    private bool _onlyCompareTextContent;

    /// <summary>
    /// For levels that were copied, whose captions have ids of their own. Then the first caption decides alone, and an emptied text is no
    /// change.
    /// </summary>
    public void EnableOnlyCompareText(bool enable) => _onlyCompareTextContent = enable;

    public override void SaveState(Event targetEvent) => _original = [.. (targetEvent.Caption ?? []).Select(caption => caption.Clone())];

    protected override bool CheckInternal(Event targetEvent)
    {
        if (_onlyCompareTextContent) return HasNewText([.. (targetEvent.Caption ?? []).Select(caption => caption.Text)]);

        return _original.Any(saved => targetEvent.GetCaption(saved.Id) is not { } current || !LookOf(current).Equals(LookOf(saved)));
    }

    private bool HasNewText(string[] texts)
    {
        var original = _original.Select(caption => caption.Text).ToArray();
        if (original.Length == 0 || texts.Contains(original[0])) return false;

        var isDeleted = texts.Length < original.Length;
        return isDeleted || texts.Except(original).Any(text => !string.IsNullOrEmpty(text));
    }

    private static object LookOf(CaptionFullInfo caption) => (
        caption.Text, caption.FontId, caption.FontSize, caption.PositionX, caption.PositionY, caption.RotationDegrees, caption.TextColor,
        caption.BackgroundColor, caption.TextColorRgb, caption.BackgroundColorRgb, caption.TextAlignment);
}
