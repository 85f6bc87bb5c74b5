using Ravura.Services.UserProfile;

namespace UIManaging.PopupSystem.Configurations;

/// <summary>What a popup shows, and how it answers. Made anew for each showing.</summary>
public abstract class PopupConfiguration
{
    protected PopupConfiguration() { }

    protected PopupConfiguration(PopupType popupType, Action<object?>? onClose, string? title)
    {
        (PopupType, OnClose, Title) = (popupType, onClose, title);
    }

    public PopupType PopupType { get; set; }

    public string? Title { get; set; }

    /// <summary>Called once, when the popup closes, with its result; null when it was closed from outside.</summary>
    public Action<object?>? OnClose { get; set; }
}

public class InformationPopupConfiguration : PopupConfiguration
{
    public string? Description { get; set; }

    /// <summary>
    /// While the user waits behind the popup. Whoever says no says there why. Closed with null, it tells that nobody waits any more.
    /// </summary>
    public bool CanBeLeft { get; set; } = true;
}

public class AlertPopupConfiguration : InformationPopupConfiguration
{
    public Action? OnConfirm { get; set; }

    public string? ConfirmButtonText { get; set; }
}

public class DialogPopupConfiguration : InformationPopupConfiguration
{
    public Action? OnYes { get; set; }

    public Action? OnNo { get; set; }

    public string? YesButtonText { get; set; }

    public string? NoButtonText { get; set; }
}

public class DialogDarkPopupConfiguration : InformationPopupConfiguration
{
    public Action? OnYes { get; set; }

    public Action? OnNo { get; set; }

    public string? YesButtonText { get; set; }

    /// <summary>Without it there is only one button.</summary>
    public string? NoButtonText { get; set; }

    public bool YesButtonSetTextColorRed { get; set; }

    public Color32? CustomBackgroundColor { get; set; }
}

public class ActionSheetPopupConfiguration : InformationPopupConfiguration
{
    /// <summary>The actions that are drawn in the main colour; at first the first one.</summary>
    public int[] MainVariantIndexes { get; set; } = [0];

    /// <summary>The actions that lose or end something. They warn, also where they are main ones.</summary>
    public int[] WarningVariantIndexes { get; set; } = [];

    public List<KeyValuePair<string, Action?>> Variants { get; set; } = [];

    public string? CancelButtonText { get; set; }

    public Action? OnCancel { get; set; }
}

public sealed class ActionSheetUserConfiguration : ActionSheetPopupConfiguration
{
    /// <summary>Whom the actions concern.</summary>
    public required Profile Profile { get; init; }
}
