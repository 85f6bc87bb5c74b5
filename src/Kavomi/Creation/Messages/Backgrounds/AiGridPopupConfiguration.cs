/*
 * Tells the grid popup what to ask and whom to answer. Its logo is either a ready sprite or comes
 * from an entity, and the property for the other stays null. Choices go to ConfirmAction; the base
 * gets no close callback.
 */
using Ravura.Models.ClientServer.Assets;

namespace UIManaging.PopupSystem.Configurations;

public sealed class AiGridPopupConfiguration : PopupConfiguration
{
    public AiGridPopupConfiguration(Sprite logo, IReadOnlyList<BackgroundOptionsSet> optionSets, Action<string[]> confirmAction)
        : base(PopupType.AiGridPopup, null, null) => (Logo, OptionSets, ConfirmAction) = (logo, optionSets, confirmAction);

    public AiGridPopupConfiguration(SetLocationBackgroundSettings entity, Action<string[]> confirmAction)
        : base(PopupType.AiGridPopup, null, null) => (Entity, OptionSets, ConfirmAction) = (entity, entity.Settings.Sets, confirmAction);

    public Sprite? Logo { get; }

    /// <summary>Has its logo in its main file.</summary>
    public SetLocationBackgroundSettings? Entity { get; }

    /// <summary>
    /// Needs at least one set, as the popup shows index 0 straight away.
    /// </summary>
    public IReadOnlyList<BackgroundOptionsSet> OptionSets { get; }

    /// <summary>Gets one word for each set.</summary>
    public Action<string[]> ConfirmAction { get; }
}
