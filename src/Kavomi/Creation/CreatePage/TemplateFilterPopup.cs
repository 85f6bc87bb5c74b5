/*
 * Answers with the character count of the toggle that the user turns on: the toggle's index is the
 * count, and index 0 answers null.
 */
using UIManaging.PopupSystem.Configurations;

namespace UIManaging.PopupSystem.Popups;

/// <summary>Narrows templates down to those for one, two or three characters.</summary>
public sealed class TemplateFilterPopup : ConfigurableBasePopup<TemplateFilterPopupConfiguration>
{
    /// <summary>The first is for any number.</summary>
    [Expected] private Toggle[] _countToggles = [];

    /// <summary>
    /// Null is already the answer for any number, so closing without a choice needs a value of its
    /// own.
    /// </summary>
    public void Close() => Hide(TemplateFilterPopupConfiguration.CLOSED);

    protected override void OnCreated()
    {
        for (var i = 0; i < _countToggles.Length; i++)
        {
            int? count = i == 0 ? null : i;
            _countToggles[i].OnValueChanged += isOn =>
            {
                // A toggle that goes off reports too, and must not answer.
                if (isOn) Hide(count);
            };
        }
    }

    protected override void OnConfigure(TemplateFilterPopupConfiguration configuration)
    {
        // Ticks without notice, as the handler from OnCreated would otherwise hide the popup at
        // once.
        for (var i = 0; i < _countToggles.Length; i++) _countToggles[i].SetIsOnWithoutNotify(i == (configuration.CharactersCount ?? 0));
    }
}
