/*
 * Picks a message for the progress of a bar by comparing it with sorted upper bounds. The
 * component listens to the bar from its creation to its destruction, and remembers the range in
 * which the shown message holds, so that the list is searched only when a value leaves it.
 */
using UIManaging.Localization;

namespace UIManaging.Common;

/// <summary>What to say until a progress has passed each value.</summary>
public sealed class ProgressMessagesSettings : DataAsset
{
    [Expected] public List<ProgressMessageData> Messages { get; private set; } = [];

    /// <summary>
    /// The search takes the first entry that reaches the value, which is the nearest one only in
    /// ascending order.
    /// </summary>
    protected override void OnLoaded() => Messages.Sort((a, b) => a.ProgressValue.CompareTo(b.ProgressValue));
}

public sealed class ProgressMessageData
{
    [Expected] private string _message = "";

    [Expected] public float ProgressValue { get; private set; }

    /// <summary>
    /// Looked up at each reading, so it follows a change of Terms.Current.
    /// </summary>
    public string Message => Terms.Current.Get(_message);
}

/// <summary>Tells along with a bar what is being done.</summary>
public sealed class ProgressMessages : Component
{
    [Expected] private ProgressBar _progressBar = null!;
    [Expected] private Label _label = null!;
    [Expected] private ProgressMessagesSettings _settings = null!;

    private float _currentMin;
    private float _currentMax;

    protected override void OnCreated() => _progressBar.ValueChanged += OnProgressChanged;

    protected override void OnStarted() => Show(0);

    protected override void OnDestroyed() => _progressBar.ValueChanged -= OnProgressChanged;

    private void OnProgressChanged(float value)
    {
        // Both ends belong to the range. With bounds 0.3, 0.7 and 1, a value of 0.5 finds index 1,
        // which then holds from 0.3 to 0.7.
        if (value < _currentMin || value > _currentMax) Show(_settings.Messages.FindIndex(message => message.ProgressValue >= value));
    }

    /// <summary>The last message lasts to the end; without one the label is empty.</summary>
    private void Show(int index)
    {
        var messages = _settings.Messages;
        _label.Text = index < 0 ? "" : messages[index].Message;
        _currentMin = index > 0 ? messages[index - 1].ProgressValue : 0f;
        _currentMax = index >= 0 && index < messages.Count - 1 ? messages[index].ProgressValue : 1f;
    }
}
