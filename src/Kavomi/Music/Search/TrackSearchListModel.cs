/*
 * Searches licensed tracks and swaps each page of hits for full track details, retrying one by one
 * the tracks that the batch request reports as failed.
 */
using Ravura.Results;
using Ravura.Services._7Digital.Models;

namespace UIManaging.Pages.MusicSelection;

/// <summary>Finds licensed tracks. A hit carries little more than an id, so each page is followed by a request for the details.</summary>
public sealed class TrackSearchListModel(IExternalMusicRavura ravura) : MusicSearchListModel<PlayableTrackModel, TrackInfo>
{
    protected override Task<ArrayResult<TrackInfo>> LoadPage(string searchQuery, int takeNext, int skip, CancellationToken token) =>
        ravura.SearchExternalTracks(searchQuery, takeNext, skip, token);

    protected override async Task<PlayableTrackModel[]?> ProcessPage(TrackInfo[] page, CancellationToken token)
    {
        // An empty array, unlike null, counts as a loaded page, and IsLastPage then ends the list.
        if (page.Length == 0) return [];

        var batch = await ravura.GetBatchTrackDetails(page.Select(hit => hit.ExternalTrackId), token);
        if (batch.IsError) Log.Error($"[{nameof(TrackSearchListModel)}] Failed to get batch tracks details: {batch.ErrorMessage}");
        if (!batch.IsSuccess) return null;

        var retries = await Task.WhenAll(batch.TrackErrors.Select(error => ravura.GetTrackDetails(error.ItemId, token)));
        // Retried tracks come after the others, and those that fail again are left out: 10 hits
        // with 2 errors and 1 successful retry give 9 rows.
        var tracks = batch.Models.Concat(retries.Where(retry => retry.IsSuccess).Select(retry => retry.Model));
        return [.. tracks.Select(track => new PlayableTrackModel(track))];
    }

    /// <summary>
    /// A short page does not end the list here: after 6 hits another page is requested, and only an
    /// empty one, or a full one without a single usable track, is the last.
    /// </summary>
    protected override bool IsLastPage(int records, int models) => records == 0 || (records == PAGE_SIZE && models == 0);
}
