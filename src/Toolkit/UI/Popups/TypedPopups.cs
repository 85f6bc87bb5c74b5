using UIManaging.Localization;
using UIManaging.PopupSystem.Configurations;

namespace UIManaging.PopupSystem.Popups;

/// <summary>A popup with a configuration of its own kind.</summary>
public abstract class ConfigurableBasePopup<TConfiguration> : BasePopup where TConfiguration : PopupConfiguration
{
    /// <summary>Null until the first showing.</summary>
    protected TConfiguration? Config { get; set; }

    public override void Configure(PopupConfiguration configuration)
    {
        base.Configure(configuration);
        if (configuration is not TConfiguration typed)
        {
            Log.Error($"Wrong configuration type {configuration.GetType().Name} for popup {GetType().Name}!");
            return;
        }

        Config = typed;
        OnConfigure(typed);
    }

    protected abstract void OnConfigure(TConfiguration configuration);
}

/// <summary>Shows the configuration's title, if it has one; else that of the template stays.</summary>
public abstract class BasePopup<TConfiguration> : ConfigurableBasePopup<TConfiguration> where TConfiguration : PopupConfiguration
{
    [Optional] private Label? _titleText;

    public override void Configure(PopupConfiguration configuration)
    {
        _titleText.SetTextOrTerm(configuration.Title);
        base.Configure(configuration);
    }
}

/// <summary>Hides its title label when there is no title.</summary>
public abstract class TitleBasePopup<TConfiguration> : ConfigurableBasePopup<TConfiguration> where TConfiguration : PopupConfiguration
{
    [Optional] private Label? _titleText;

    protected override void OnConfigure(TConfiguration configuration) => ShowOrHide(_titleText, configuration.Title);

    protected static void ShowOrHide(Label? label, string? text)
    {
        if (label == null) return;

        label.SceneObject.SetActive(!string.IsNullOrEmpty(text));
        label.Text = text ?? "";
    }
}

/// <summary>Title and text, each only when there is one.</summary>
public abstract class DescriptionPopup<TConfiguration> : TitleBasePopup<TConfiguration> where TConfiguration : InformationPopupConfiguration
{
    [Optional] private Label? _descriptionText;

    protected override void OnConfigure(TConfiguration configuration)
    {
        base.OnConfigure(configuration);
        ShowOrHide(_descriptionText, configuration.Description);
    }
}

/// <summary>Tells something; without a description the template's own text stays.</summary>
public abstract class InformationPopup<TConfiguration> : BasePopup<TConfiguration> where TConfiguration : InformationPopupConfiguration
{
    [Optional] protected Label? DescriptionText { get; private set; }

    protected override void OnConfigure(TConfiguration configuration) => DescriptionText.SetTextOrTerm(configuration.Description);
}

public class InformationPopup : InformationPopup<InformationPopupConfiguration>;
