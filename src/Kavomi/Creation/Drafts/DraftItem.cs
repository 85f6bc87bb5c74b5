/*
 * Fills a cell with the creation time and thumbnail of a draft. Whether it is marked as selected
 * is read from the page at each initialization, since a reused cell may still show the mark of
 * another draft; later changes come from the page through SetSelected.
 */
using System.Globalization;
using UIManaging.Common;

namespace UIManaging.Pages.DraftsPage;

/// <summary>A draft in the grid of the drafts page.</summary>
public sealed class DraftItem : VideoListItem
{
    private const string DATE_FORMAT = "dd/MM HH:mm";

    [Expected] private Label _createdDateText = null!;
    [Expected] private LevelThumbnail _levelThumbnail = null!;
    [Expected] private SceneObject _selectionIndicator = null!;

    public void SetSelected(bool isSelected) => _selectionIndicator.SetActive(isSelected);

    protected override void OnInitialized()
    {
        var level = ContextData!.Level!;
        // The invariant culture keeps the slash and colon as they are: 5 March, 14:07 becomes
        // 05/03 14:07.
        _createdDateText.Text = Time.ToLocal(level.CreatedTime).ToString(DATE_FORMAT, CultureInfo.InvariantCulture);
        _levelThumbnail.Initialize(level);
        SetSelected(GetComponentInParent<DraftsPage>(includeInactive: true)?.SelectedItem == ContextData);
        base.OnInitialized();
    }
}
