/*
 * Shows the provider's emotions in a recycling scroller and reports the one tapped. A tap goes
 * from the cell to Select, which marks the emotion and then raises EmotionSelected. The panel
 * alone holds the selected id, and cells compare themselves with it at each refresh, so a reused
 * cell doesn't keep the mark of its former emotion.
 */
using Ravura.Models.ClientServer;
using UIManaging.Common;

namespace UIManaging.Pages.VideoMessage;

/// <summary>A strip of emoji, each an emotion for the character to act out.</summary>
public sealed class EmotionSelectionPanel : Component, ICellSource
{
    [Expected] private RecyclingScroller _recyclingScroller = null!;
    [Expected] private EmojiUIItem _itemTemplate = null!;

    [Inject] private EmotionsProvider _emotionsProvider = null!;

    private readonly DelayedRetry _retry;
    private Emotion[] _emotions = [];

    public EmotionSelectionPanel() => _retry = new DelayedRetry(this, ShowEmotions);

    public event Action<long>? EmotionSelected;

    /// <summary>Null when the message acts out none of them.</summary>
    public long? SelectedEmotionId { get; private set; }

    public void Init(long? selectedEmotionId)
    {
        SelectedEmotionId = selectedEmotionId;
        ShowEmotions();
    }

    int ICellSource.GetNumberOfCells(RecyclingScroller scroller) => _emotions.Length;

    float ICellSource.GetCellViewSize(RecyclingScroller scroller, int dataIndex) => _itemTemplate.Rect.Width;

    CellView ICellSource.GetCellView(RecyclingScroller scroller, int dataIndex, int cellIndex)
    {
        var cell = scroller.GetCellView(_itemTemplate);
        cell.Setup(_emotions[dataIndex], this);
        return cell;
    }

    /// <summary>
    /// Raises no event, so the owner can put the mark back after a failed choice without starting
    /// another.
    /// </summary>
    public void Mark(long? emotionId)
    {
        SelectedEmotionId = emotionId;
        _recyclingScroller.RefreshActive();
    }

    internal void Select(Emotion emotion)
    {
        Mark(emotion.Id);
        EmotionSelected?.Invoke(emotion.Id);
    }

    private async void ShowEmotions()
    {
        _emotions = await _emotionsProvider.GetEmotionsAsync();
        if (IsDestroyed) return;

        // After a failed request the provider has nothing cached, so the scheduled retry asks the
        // server again. Until then the strip is loaded with no cells.
        if (_emotions is []) _retry.Schedule();
        _recyclingScroller.Source = this;
        _recyclingScroller.ReloadData();
    }
}

/// <summary>An emotion's emoji.</summary>
public sealed class EmojiUIItem : CellView
{
    [Expected] private Button _button = null!;
    [Expected] private Label _emojiText = null!;
    [Expected] private SceneObject _selectionSceneObject = null!;

    private EmotionSelectionPanel _panel = null!;

    public Emotion? Emotion { get; private set; }

    public void Setup(Emotion emotion, EmotionSelectionPanel panel)
    {
        (Emotion, _panel) = (emotion, panel);
        _emojiText.Text = emotion.EmojiCode;
        RefreshCellView();
    }

    /// <summary>
    /// Needs Setup to have run. A selected id of null equals no emotion's id, so no cell is marked.
    /// </summary>
    public override void RefreshCellView() => _selectionSceneObject.SetActive(_panel.SelectedEmotionId == Emotion!.Id);

    /// <summary>
    /// Emotion is read at the tap, not at creation, so a cell that Setup has given another emotion
    /// selects that one.
    /// </summary>
    protected override void OnCreated() => _button.OnClick += () => _panel.Select(Emotion!);
}
