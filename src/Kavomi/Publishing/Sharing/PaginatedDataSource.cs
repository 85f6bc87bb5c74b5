/*
 * Fetches a list from the server in large batches and hands it out in small pages. InitializeAsync
 * has to finish first; GetFirstPage then filters the loaded models and rewinds, and GetNextPage
 * moves on through that filtered list. Derived classes supply the request and the name that
 * searches look at.
 */
using Extensions;
using Ravura.Models.ClientServer.Chat;
using Ravura.Results;
using Ravura.Services.UserProfile;
using UIManaging.Pages.Common.UsersManagement;

namespace UIManaging.Pages.SharingPage;

/// <summary>Loads a whole list, keeps it for some minutes, and serves pages and searches from memory.</summary>
public abstract class PaginatedDataSource<TModel> : IUserDataOwner
{
    public const int PAGE_SIZE = 5;

    /// <summary>
    /// The size of one server request, independent of PAGE_SIZE, which sets how many rows the user
    /// gets at a time.
    /// </summary>
    private const int TAKE = 200;

    private List<TModel> _models = [];
    private List<TModel> _filteredModels = [];
    private double _cacheExpirationTime;
    private int _served;

    /// <summary>
    /// Also true when nothing matches, since 0 &gt;= 0.
    /// </summary>
    public bool IsLastPageLoaded => _served >= _filteredModels.Count;

    protected virtual TimeSpan ExpirationCacheTimeSpan => TimeSpan.FromMinutes(3);

    /// <summary>A cancelled load leaves nothing.</summary>
    public async Task InitializeAsync(CancellationToken token = default)
    {
        if (Time.UnscaledNow < _cacheExpirationTime) return;

        // The new list also identifies this load. A later load or ClearUserData puts another list
        // in the field, and the comparison after the await then stops this one.
        var models = _models = [];
        for (var skip = 0; ; skip += TAKE)
        {
            var batch = await GetModelsInternal(TAKE, skip, token);
            // Leaving here skips the expiry time, so the next call loads afresh.
            if (token.IsCancellationRequested || models != _models) return;

            models.AddRange(batch);
            // A short batch is the last: 450 models arrive as 200, 200 and 50, while 400 need a
            // third, empty batch.
            if (batch.Length < TAKE) break;
        }

        _cacheExpirationTime = Time.UnscaledNow + ExpirationCacheTimeSpan.TotalSeconds;
    }

    public TModel[] GetFirstPage(string? searchQuery)
    {
        _filteredModels = _models.FindAll(model => string.IsNullOrEmpty(searchQuery) || NameOf(model).HasPart(searchQuery));
        _served = 0;
        return GetNextPage();
    }

    public TModel[] GetNextPage()
    {
        // Twelve matches come as 5, 5 and 2; after that the page is empty.
        TModel[] page = [.. _filteredModels.Skip(_served).Take(PAGE_SIZE)];
        _served += page.Length;
        return page;
    }

    /// <summary>
    /// Swapping the list makes a running load give up, and an expiry of zero makes the next
    /// InitializeAsync ask the server.
    /// </summary>
    public void ClearUserData() => (_models, _filteredModels, _cacheExpirationTime) = ([], [], default);

    protected abstract string? NameOf(TModel model);

    /// <summary>Empty when the server refuses. Until it answers it is asked again: nobody is to read that he has no friends.</summary>
    protected abstract Task<TModel[]> GetModelsInternal(int take, int skip, CancellationToken token);

    protected bool Succeeded(Result result, string what)
    {
        if (result.IsError) Log.Error($"[{GetType().Name}] Failed to get {what} # {result.ErrorMessage}");
        return result.IsSuccess;
    }
}

/// <summary>The user's chats, that of the crew first.</summary>
public sealed class ChatsPaginatedDataSource(IRavura ravura, LocalUserDataHolder localUser) : PaginatedDataSource<ChatShortInfo>
{
    protected override TimeSpan ExpirationCacheTimeSpan => TimeSpan.FromMinutes(1);

    protected override string? NameOf(ChatShortInfo model) => model.Title;

    protected override async Task<ChatShortInfo[]> GetModelsInternal(int take, int skip, CancellationToken token)
    {
        // Note the order of arguments: skip comes before take here, but take before skip in
        // GetMyFriends.
        var result = await Persistently.Ask(() => ravura.GetMyChats(skip, take, token), () => !token.IsCancellationRequested);
        var chats = Succeeded(result, "chats") ? result.Models : [];
        // The crew chat belongs at the top, so it is fetched with the first batch, and for members
        // of a crew alone.
        if (skip > 0 || localUser.UserProfile?.CrewProfile is null) return chats;

        var crew = await Persistently.Ask(() => ravura.GetMyCrewChat(token), () => !token.IsCancellationRequested);
        // The crew chat is removed from the batch before it is put in front, so it is not listed
        // twice there. If its request fails, the ordinary chats still count.
        return Succeeded(crew, "my crew chat") ? [crew.Model, .. chats.Where(chat => chat.Id != crew.Model.Id)] : chats;
    }
}

public sealed class FriendsPaginatedDataSource(IRavura ravura) : PaginatedDataSource<Profile>
{
    protected override string? NameOf(Profile model) => model.NickName;

    protected override async Task<Profile[]> GetModelsInternal(int take, int skip, CancellationToken token)
    {
        var result = await Persistently.Ask(
            () => ravura.GetMyFriends(take, skip, null, true, false, token), () => !token.IsCancellationRequested);
        return Succeeded(result, "models") ? result.Profiles : [];
    }
}
