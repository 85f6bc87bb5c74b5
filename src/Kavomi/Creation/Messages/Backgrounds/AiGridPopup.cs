/*
 * Asks for one option from each set in turn and gives the collected prompt values to ConfirmAction
 * after the last. OnConfigure resets the state and shows the first set, ShowOptions fills the
 * grid, and Choose records a tap and then either answers or slides on. They share _step: a tap
 * counts only if it belongs to the step shown. The logo comes ready as a sprite or is loaded
 * meanwhile, and may arrive after the first choice.
 */
using Extensions;
using Ravura.Models.ClientServer.Assets;
using UIManaging.Animated.Behaviours;
using UIManaging.Common;
using UIManaging.Localization;
using UIManaging.PopupSystem.Configurations;

namespace UIManaging.PopupSystem.Popups;

/// <summary>Leads through sets of symbols, of which the user picks one each; together they say what is to be painted.</summary>
public sealed class AiGridPopup : ConfigurableBasePopup<AiGridPopupConfiguration>
{
    [Optional] private float _cellWidth = 180;
    [Optional] private float _cellHeight = 180;
    [Optional] private float _cellHeightWithLabel = 245;
    [Expected] private RawImage _logo = null!;
    [Expected] private Label _chosenText = null!;
    [Expected] private Label _titleText = null!;
    [Expected] private GridLayout _gridLayout = null!;
    [Expected] private SceneObject _cellTemplate = null!;
    [Expected] private SlideInOutBehaviour _slideBehaviour = null!;

    [Inject] private IStorageRavura _ravura = null!;

    private readonly TextureLoader _logoLoader;
    /// <summary>
    /// One place for each set, with the step as index; its length also tells which step is the
    /// last.
    /// </summary>
    private string[] _selectedOptions = [];
    private int _step;

    public AiGridPopup() => _logoLoader = new TextureLoader(this, ShowLogo);

    protected override void OnConfigure(AiGridPopupConfiguration configuration)
    {
        _selectedOptions = new string[configuration.OptionSets.Count];
        _chosenText.Text = "";
        _logo.Texture = configuration.Logo?.Texture;
        _logo.SetActive(configuration.Logo is not null);
        if (configuration.Entity is { } entity)
            _logoLoader.Load(async token => (await _ravura.GetAssetAsync(entity, cacheFile: true, token)).Object as Texture);
        ShowOptions(0);
    }

    protected override void OnHidden()
    {
        _logoLoader.Clear();
    }

    private void ShowLogo(Texture? logo)
    {
        _logo.Texture = logo;
        if (logo is null) return;

        // The chosen symbols replace the logo, so a texture that arrives after the first choice
        // stays hidden.
        _logo.SetActive(_chosenText.Text == "");
        _logo.Color = Color.WHITE with { A = 0 };
        _logo.FadeTo(1, 0.2).Play();
    }

    private void ShowOptions(int step)
    {
        _step = step;
        var set = Config!.OptionSets[step];
        // One label is enough to give all cells of the set the taller size, 245 instead of 180 by
        // default, since the grid has one cell size.
        var isLabelled = set.Options.Exists(option => !string.IsNullOrEmpty(option.Label));
        _titleText.Text = set.Title.Localized();
        _gridLayout.Columns = set.ColumnsCount;
        _gridLayout.CellSize = new(_cellWidth, isLabelled ? _cellHeightWithLabel : _cellHeight);
        // Walks a copy, because destroying a child changes the collection of children.
        foreach (var former in _gridLayout.Transform.Children.ToArray()) former.SceneObject.DestroyNow();
        foreach (var option in set.Options)
        {
            var item = _cellTemplate.Copy(_gridLayout.Transform).GetComponent<AiGridPopupTextItem>()!;
            item.SetValue(option.DisplayValue, isLabelled ? option.Label.Localized() : null);
            // The handler keeps the step it was made for, by which Choose recognizes a tap on a
            // former set.
            item.Button.OnClick += () => Choose(step, option);
        }
    }

    /// <summary>Taps on a set that is sliding away are too late.</summary>
    private void Choose(int step, BackgroundOption option)
    {
        if (step != _step || IsLeaving) return;

        _selectedOptions[step] = option.PromptValue;
        // With three sets the last step is 2, as 2 + 1 is 3; it answers at once without sliding.
        if (step + 1 == _selectedOptions.Length)
        {
            Answer(() => Config!.ConfirmAction(_selectedOptions));
            return;
        }

        // No button carries -1, so taps are ignored until ShowOptions sets the next step after the
        // slide.
        _step = -1;
        _logo.SetActive(false);
        _chosenText.Text += option.DisplayValue;
        _slideBehaviour.SlideOut(() =>
        {
            ShowOptions(step + 1);
            _slideBehaviour.SlideIn();
        });
    }
}

/// <summary>One symbol in the grid.</summary>
public sealed class AiGridPopupTextItem : Component
{
    [Expected] private Label _emoji = null!;
    [Expected] private Label _label = null!;

    [Expected] public Button Button { get; private set; } = null!;

    public void SetValue(string emoji, string? label)
    {
        _emoji.Text = emoji;
        _label.Text = label ?? "";
        _label.SetActive(!string.IsNullOrEmpty(label));
    }
}
