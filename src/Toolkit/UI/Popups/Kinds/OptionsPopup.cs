using UIManaging.Common;
using UIManaging.PopupSystem.Configurations;

namespace UIManaging.PopupSystem.Popups;

/// <summary>Lists options. It stays open when one is tapped; the option's action closes it when it wants to.</summary>
public sealed class OptionsPopup : BasePopup<OptionsPopupConfiguration>
{
    [Expected] private ViewSpawner _options = null!;

    protected override void OnConfigure(OptionsPopupConfiguration configuration) =>
        _options.Spawn<Option, OptionView>(configuration.Options);
}

public sealed class OptionView : BaseContextDataButton<Option>
{
    [Expected] private Label _text = null!;

    protected override void OnInitialized()
    {
        _text.Text = ContextData!.Name;
        _text.Color = Look.Current.GetColor(ContextData.Color == OptionColor.Red ? "alarm" : "cloud");
    }

    protected override void OnUIInteracted() => ContextData!.OnSelected?.Invoke();
}
