/*
 * Loads the suggestions and shows them as a row of recycled cards, or as a message when there are
 * none. Load asks SocialActionsManager for the cards, wraps them in a SocialActionListModel and
 * hands that to the list, whose scroller then asks for count, width and cells. The section and the
 * list share that model, so a deletion announced by the manager is made there once. A null answer
 * hides the content and schedules a retry, which runs Load again.
 */
using Extensions;
using Modules.SocialActions;
using UIManaging.Common;

namespace UIManaging.Pages.Home;

public sealed class SocialActionListModel
{
    public List<SocialActionCardModel> CardModels { get; set; } = [];

    /// <summary>
    /// An id that is not in the list gives index -1 and changes nothing.
    /// </summary>
    public void Remove(long actionId)
    {
        if (CardModels.FindIndex(card => card.ActionId == actionId) is >= 0 and var index) CardModels.RemoveAt(index);
    }
}

/// <summary>The cards side by side.</summary>
public sealed class SocialActionsList : BaseContextDataView<SocialActionListModel>, ICellSource
{
    public const float CARD_WIDTH = 870;

    [Expected] private RecyclingScroller _scroller = null!;
    [Expected] private CellView _card = null!;

    public void ReloadData() => _scroller.ReloadData();

    /// <summary>The next card takes the place of the one that has gone.</summary>
    public void CloseGap() => _scroller.ReloadFrom(0);

    public void CleanUpCards() => _scroller.ClearAll();

    public int GetNumberOfCells(RecyclingScroller scroller) => ContextData?.CardModels.Count ?? 0;

    public float GetCellViewSize(RecyclingScroller scroller, int dataIndex) => CARD_WIDTH;

    public CellView GetCellView(RecyclingScroller scroller, int dataIndex, int cellIndex)
    {
        var cell = scroller.GetCellView(_card);
        var card = cell.GetComponent<SocialActionCard>()!;
        var model = ContextData!.CardModels[dataIndex];
        // A cell that already shows this action is left alone, so a reload does not load its
        // portrait again; a recycled cell gets the new model.
        if (card.ContextData?.ActionId != model.ActionId) card.Initialize(model);
        return cell;
    }

    protected override void OnCreated() => _scroller.Source = this;

    protected override void OnInitialized()
    {
        SceneObject.SetActive(true);
        ReloadData();
    }
}

/// <summary>What the user could do next. Without an answer from the server it takes no room.</summary>
public sealed class SocialActionSection : Component
{
    [Expected] private SceneObject _content = null!;
    [Expected] private ContentStates _states = null!;
    [Expected] private SocialActionsList _socialActionsList = null!;

    [Inject] private SocialActionsManager _socialActionsManager = null!;

    private readonly DelayedRetry _retry;
    private readonly LatestAttempt _loading = new();
    private SocialActionListModel? _listModel;

    /// <summary>
    /// The retry is made in the constructor because a field initializer cannot refer to this
    /// instance or its Load method.
    /// </summary>
    public SocialActionSection() => _retry = new DelayedRetry(this, Load);

    /// <summary>A newer refresh takes the place of one that is still under way.</summary>
    public void RefreshSocialActionList()
    {
        _content.SetActive(true);
        _states.Show(ContentState.Loading);
        Load();
    }

    protected override void OnEnabled() => _socialActionsManager.ModelDeleted += OnModelDeleted;

    protected override void OnDisabled()
    {
        _socialActionsManager.ModelDeleted -= OnModelDeleted;
        _retry.Reset();
        _loading.Cancel();
        _socialActionsList.CleanUpCards();
    }

    private async void Load()
    {
        // A retry that is still waiting is dropped, so that it cannot replace this load with
        // another.
        _retry.Cancel();
        var token = _loading.Begin();
        var cards = await _socialActionsManager.GetAvailableActions(token);
        if (token.IsCancellationRequested) return;

        // Null means no answer and hides the section; an empty list is an answer and leads to the
        // empty message.
        _content.SetActive(cards is not null);
        if (cards is null)
        {
            _retry.Schedule();
            return;
        }

        _retry.Reset();
        _listModel = new SocialActionListModel { CardModels = cards };
        ShowCardsOrMessage();
        _socialActionsList.Initialize(_listModel);
    }

    private void OnModelDeleted(long actionId)
    {
        if (_listModel is not { CardModels.Count: > 0 }) return; // also while the cards are being fetched anew

        // The removal must come before CloseGap, because the scroller takes its cells from this
        // same model.
        _listModel.Remove(actionId);
        ShowCardsOrMessage();
        _socialActionsList.CloseGap();
    }

    private void ShowCardsOrMessage() => _states.Show(_listModel!.CardModels.Count > 0 ? ContentState.Content : ContentState.Empty);
}
