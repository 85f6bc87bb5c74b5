/*
 * Defines undoable edits that carry a start value, a final value and the action that applies
 * either of them. Presets and outfits override InvokeAction to hand the action a fixed second
 * argument as well; the other two commands leave the call to the base class.
 */
using Common.UndoRedo;
using Modules.WardrobeManaging;
using Ravura.Models.ClientServer.Assets;

namespace Modules.KavomiUMA;

public sealed class CharacterPresetCommand(
    PresetItem? startValue, PresetItem? finalValue, Action<PresetItem?, PresetItem?> action, PresetItem basePreset)
    : ActionCommand<PresetItem?, PresetItem>(startValue, finalValue, action)
{
    public PresetItem BasePreset { get; } = basePreset;

    protected override void InvokeAction(PresetItem? value) => Action?.Invoke(value, BasePreset);
}

public sealed class RemoveAllWardrobesCommand(
    WardrobeFullInfo[]? startValue, WardrobeFullInfo[]? finalValue, Action<WardrobeFullInfo[]?, object?> action)
    : ActionCommand<WardrobeFullInfo[]?, object>(startValue, finalValue, action);

/// <summary>
/// Recipe and wardrobes form one value, so the action always receives a matching pair.
/// </summary>
public sealed class ResetCharacterCommand(
    (string Recipe, WardrobeFullInfo[] Wardrobes) startValue, (string Recipe, WardrobeFullInfo[] Wardrobes) finalValue,
    Action<(string Recipe, WardrobeFullInfo[] Wardrobes), object?> action)
    : ActionCommand<(string Recipe, WardrobeFullInfo[] Wardrobes), object>(startValue, finalValue, action);

public sealed class OutfitApplyCommand(OutfitShortInfo? startValue, OutfitShortInfo? finalValue,
    Action<OutfitShortInfo?, WardrobeFullInfo[]?> action, WardrobeFullInfo[] startWardrobes)
    : ActionCommand<OutfitShortInfo?, WardrobeFullInfo[]>(startValue, finalValue, action)
{
    public WardrobeFullInfo[] StartWardrobes { get; } = startWardrobes;

    /// <summary>
    /// The earlier clothes go along with either value: when the value is null, no outfit tells what
    /// to wear, and StartWardrobes is all the action has.
    /// </summary>
    protected override void InvokeAction(OutfitShortInfo? value) => Action?.Invoke(value, StartWardrobes);
}
