using System.Numerics;
using UIManaging.Localization;

namespace TipsManagment.Args;

public enum TipType
{
    /// <summary>The tips of a page, one after the other.</summary>
    Page = 0,

    /// <summary>Tips asked for by their id, one after the other.</summary>
    Direct = 1,

    /// <summary>The tips of a page, all at once.</summary>
    PageParallel = 2,
}

/// <summary>What one tip shows, and on which page.</summary>
public sealed class TipArgs(TipPreset preset, TipType type, Transform pageTransform, ITipTargetsProvider targets)
{
    public TipId Id => preset.Settings.Id;

    public TipType Type => type;

    public string Text => preset.Settings.HintText == "" ? "" : Terms.Current.Get(preset.Settings.HintText);

    public string TargetElementName => preset.TargetElementName;

    public int ItemIndex => preset.ItemIndex;

    public int TriggerWaitTime => preset.Settings.TriggerWaitTime;

    public int Duration => preset.Settings.Duration;

    public int PromptAgain => preset.Settings.PromptAgain;

    public Vector2 Offset => preset.Position;

    public RelativePosition ForcePosition => preset.ForcePosition;

    public Transform PageTransform => pageTransform;

    /// <summary>Looked up each time: a control may appear only after its page has loaded.</summary>
    public ITipTarget? Target => preset.UseTarget && targets.TryGetTarget(Id, out var target) ? target : null;
}
