/*
 * Keeps the suggestion cards by action id and serves them to whoever shows them. A prefetch fills
 * the dictionary once the user's profile is there; the first call of GetAvailableActions waits for
 * it and takes its cards, and later calls ask the server again. Cards leave the dictionary when
 * the user dismisses or completes them, and ModelDeleted then tells the listeners. ClearUserData
 * brings everything back to the state before the prefetch, so that another user starts anew.
 */
using Extensions;
using Modules.Amplitude;
using Modules.AssetsStoraging.Core;
using Ravura.Models.ClientServer.SocialActions;
using Ravura.Results;
using UIManaging.Localization;
using UIManaging.Pages.Common.UsersManagement;
using UIManaging.SnackBarSystem;

namespace Modules.SocialActions;

public interface ISocialActionsManager
{
    /// <summary>Null when they could not be had.</summary>
    Task<List<SocialActionCardModel>?> GetAvailableActions(CancellationToken token);

    void DeleteAction(Guid recommendationId, long actionId);
}

/// <summary>
/// Brings what the server suggests to the user, as cards. The first ones are fetched while the program starts, and handed out once.
/// </summary>
public sealed class SocialActionsManager(
    AmplitudeManager amplitudeManager, SocialActionModelFactory factory, ISocialActionsRavura ravura, LocalUserDataHolder localUserData,
    SnackBarHelper snackBarHelper)
    : ISocialActionsManager, IStartupPrefetch, IUserDataOwner
{
    private readonly Dictionary<long, SocialActionCardModel> _socialActionModels = [];
    private readonly LatestAttempt _prefetching = new();
    /// <summary>
    /// Null until a prefetch has begun. It stays set after the end, so there is one prefetch until
    /// the user data is cleared.
    /// </summary>
    private Task? _initialization;
    /// <summary>
    /// True only between a prefetch that ran to its end and the first request for its cards.
    /// </summary>
    private bool _isPrefetchedDataAvailable;
    private bool _processingData;

    /// <summary>Told the id of an action whose card is to go.</summary>
    public event Action<long>? ModelDeleted;

    void IStartupPrefetch.OnCriticalDataLoaded() => Initialize();

    /// <summary>Does nothing before the user's profile is there; the first one who asks for the cards tries again.</summary>
    public void Initialize()
    {
        if (localUserData.UserProfile is not null) _initialization ??= Prefetch(_prefetching.Begin());
    }

    public async Task<List<SocialActionCardModel>?> GetAvailableActions(CancellationToken token)
    {
        Initialize();
        // Waits for a prefetch under way rather than sending a second request beside it. If it
        // brought nothing, the flag is still down and the request below is made.
        if (_initialization is not null) await _initialization;
        if (_isPrefetchedDataAvailable)
        {
            _isPrefetchedDataAvailable = false;
            // A copy, so cards removed later do not change the list that the caller holds.
            return [.. _socialActionModels.Values];
        }

        if (await RequestActions(token) is not { } actions || token.IsCancellationRequested) return null;

        await ProcessSocialActionsDTO(actions, token);
        return token.IsCancellationRequested ? null : [.. _socialActionModels.Values];
    }

    public async void DeleteAction(Guid recommendationId, long actionId)
    {
        // The card leaves the dictionary only after the server has agreed; on failure it is still
        // there and can be brought back.
        var result = await ravura.DeleteSocialAction(recommendationId, actionId);
        if (!result.IsSuccess)
        {
            _socialActionModels.GetValueOrDefault(actionId)?.ComeBack();
            snackBarHelper.ShowIfFailed(result, "Failed to dismiss a suggestion: ", Terms.Current.Get("REQUEST_NOT_ANSWERED"));
            return;
        }

        _socialActionModels.Remove(actionId);
        ModelDeleted?.Invoke(actionId);
    }

    public async void MarkActionAsCompleted(Guid recommendationId, long actionId)
    {
        // The user has done it, whatever becomes of the message.
        if (_socialActionModels.Remove(actionId)) ModelDeleted?.Invoke(actionId);
        var result = await Persistently.Ask(() => ravura.MarkActionAsComplete(recommendationId, actionId));
        if (result.IsError) Log.Error(result.ErrorMessage ?? "");
    }

    void IUserDataOwner.ClearUserData()
    {
        // A prefetch that is still waiting sees its token cancelled, so it adds no card of the
        // former user and does not raise the flag.
        _prefetching.Cancel();
        _socialActionModels.Clear();
        (_initialization, _isPrefetchedDataAvailable) = (null, false);
    }

    private async Task Prefetch(CancellationToken token)
    {
        // Without a main character nothing is fetched, and the finished task still counts as the
        // prefetch; the next request for cards goes to the server.
        if (localUserData.UserProfile?.MainCharacter is null) return;
        if (await RequestActions(token) is not { } actions || token.IsCancellationRequested) return;

        await ProcessSocialActionsDTO(actions, token);
        // Processing returns quietly when cancelled, so the token must be asked again before the
        // cards count as complete.
        _isPrefetchedDataAvailable = !token.IsCancellationRequested;
    }

    private async Task<SocialActionFullInfo[]?> RequestActions(CancellationToken token)
    {
        var result = await ravura.GetPersonalisedSocialActions("", amplitudeManager.MlExperimentVariantsHeader?.ToDictionary(), token);
        return result.ModelsOrNull("Failed to load suggestions: ");
    }

    /// <summary>Whoever asks while the cards are being made gets those that there are.</summary>
    private async Task ProcessSocialActionsDTO(SocialActionFullInfo[] actions, CancellationToken token)
    {
        if (_processingData) return;

        _processingData = true;
        try
        {
            _socialActionModels.Clear();
            foreach (var action in actions)
            {
                // The card gets both callbacks, so it can dismiss or complete itself. A null card
                // is left out, and of two actions with one id the later stays.
                var card = await factory.Create(action, DeleteAction, MarkActionAsCompleted, token);
                if (token.IsCancellationRequested) return;
                if (card is not null) _socialActionModels[action.ActionId] = card;
            }
        }
        finally
        {
            // Also reached on cancellation or an exception; otherwise no later call could refill
            // the cards.
            _processingData = false;
        }
    }
}
