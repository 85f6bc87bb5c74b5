namespace UIManaging.PopupSystem.Configurations;

public class InformationMessageConfiguration : InformationPopupConfiguration
{
    /// <summary>With it a tap on the message does something.</summary>
    public Action? OnClickAction { get; set; }
}

public class ExceptionPopupConfiguration : InformationPopupConfiguration;

/// <summary>Closes with the number of the chosen answer, counted from 0.</summary>
public class QuestionPopupConfiguration : InformationPopupConfiguration
{
    public List<KeyValuePair<string, Action?>> Answers { get; set; } = [];
}

/// <summary>Closes with the typed text, or with null when the user gave up.</summary>
public class InputPopupConfiguration : InformationPopupConfiguration
{
    public InputPopupConfiguration() => PopupType = PopupType.Input;

    public string? PlaceholderText { get; set; }
}

public class PasswordPopupConfiguration : PopupConfiguration
{
    public Action? OnSuccess { get; set; }

    /// <summary>What must be typed, letter by letter.</summary>
    public string? Password { get; set; }
}

public class ContentSavingPopupConfiguration : PopupConfiguration
{
    public string? ProgressMessage { get; set; }
}

/// <summary>A wheel that goes when it is told to, or with the next page.</summary>
public class LoadingIndicatorPopupConfiguration() : PopupConfiguration(PopupType.LoadingIndicator, null, "")
{
    public event Action? OnHideRequested;

    public void Hide() => OnHideRequested?.Invoke();

    public void ClearEvents() => OnHideRequested = null;
}
