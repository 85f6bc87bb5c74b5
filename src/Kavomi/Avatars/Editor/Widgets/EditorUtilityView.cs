/*
 * Holds three buttons for other code to use, and attaches no behaviour to them itself.
 */
namespace UIManaging.Pages.UmaEditorPage.Ui;

/// <summary>The buttons that take changes back.</summary>
public sealed class EditorUtilityView : Component
{
    [Expected] public Button UndoButton { get; set; } = null!;
    [Expected] public Button RedoButton { get; set; } = null!;
    [Expected] public Button ResetButton { get; set; } = null!;
}
