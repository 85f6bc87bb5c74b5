/*
 * Puts a task's localized name in one label, then shows either the dress codes, with a spawned
 * item for each, or the task's description.
 */
using Ravura.Models.ClientServer.Tasks;
using UIManaging.Common;
using UIManaging.Localization;

namespace UIManaging.Pages.StyleBattle;

/// <summary>Names a style battle, with its dress codes or else its description.</summary>
public sealed class TaskText : Component
{
    [Expected] private Label _titleText = null!;
    [Expected] private Label _descriptionText = null!;
    [Expected] private ViewSpawner _dressCodes = null!;

    public void Show(TaskFullInfo task, List<string> dressCodes)
    {
        _titleText.Text = task.Name.Localized();
        // Two dress codes blank the description and spawn two items; an empty list brings the
        // description back and gives the spawner nothing to show.
        _descriptionText.Text = dressCodes.Count > 0 ? "" : task.Description.Localized();
        _dressCodes.Spawn<string, DressCodeItem>(dressCodes);
    }
}

public sealed class DressCodeItem : BaseContextDataView<string>
{
    [Expected] private Label _name = null!;

    protected override void OnInitialized() => _name.Text = ContextData!;
}
