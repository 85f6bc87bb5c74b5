/*
 * Gives the category strips their shared behaviour: copying tiles into a scrolling row, joining
 * them in one toggle group, and moving the chosen tile towards the middle. Subclasses create tiles
 * through CreateItem and decide which of them are visible.
 */
using System.Numerics;
using Engine.Tweens;
using Extensions;
using Ravura.Models.ClientServer.EditorSettings;

namespace UIManaging.Pages.UmaEditorPage.Ui;

/// <summary>A sideways row of toggles of which one is on.</summary>
public abstract class WardrobeStrip : BaseWardrobePanelUIHolder
{
    [Expected] private ScrollView _scrollRect = null!;
    [Expected] private ToggleGroup _thisToggleGroup = null!;

    protected CharacterEditorSettings? EditorSettings { get; private set; }

    public void SetSettings(CharacterEditorSettings? editorSettings) => EditorSettings = editorSettings;

    protected T CreateItem<T>(T template, Action onSelected) where T : Component
    {
        var item = template.SceneObject.Copy(_scrollRect.Content);
        // Copies start hidden; the subclass activates those that belong to the current choice.
        item.SetActive(false);
        var toggle = item.GetComponent<Toggle>()!;
        toggle.Group = _thisToggleGroup;
        toggle.OnValueChanged += isOn =>
        {
            if (!isOn) return;

            onSelected();
            ScrollTo(item.Rect!);
        };
        return item.GetComponent<T>()!;
    }

    private void ScrollTo(RectTransform item)
    {
        if (!IsShown) return;

        // Tiles may just have been shown or hidden, so the layout is brought up to date before
        // positions are measured.
        LayoutQueue.RebuildAll();
        _scrollRect.ScrollTo(() => MiddleOf(item), Look.Current.GetNumber("usual"), Ease.OutCubic);
    }

    private Vector2 MiddleOf(RectTransform item)
    {
        if (item == null) return Vector2.Zero;

        var offset = item.GetWorldRect().Center.X - _scrollRect.SceneObject.Rect!.GetWorldRect().Center.X;
        // At position 100, a tile 250 right of the centre asks for 350; with a range of 300 it
        // stops at 300. A negative range counts as 0, because Clamp throws when its maximum is
        // below its minimum.
        return new Vector2(Math.Clamp(_scrollRect.Position.X + offset, 0, Math.Max(_scrollRect.Range.X, 0)), 0);
    }
}
