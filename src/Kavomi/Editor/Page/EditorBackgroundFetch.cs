/*
 * Starts several fetches side by side for an editor that has just opened. The task from Run ends
 * when the purchases and balance, the templates and the default thumbnails are done, and it fails
 * if one of them fails. The movement type thumbnails are only started, so their end is not
 * awaited.
 */
using Extensions;
using Models;
using Modules.AssetsStoraging.Core;
using Modules.LevelManaging.Editing;
using Modules.LevelManaging.Editing.LevelManagement;
using UIManaging.Pages.Common.UsersManagement;

namespace UIManaging.Pages.LevelEditor;

/// <summary>Fetches what an editor needs soon after it has opened: pictures, the level's templates, and what the user owns.</summary>
public sealed class EditorBackgroundFetch(
    IMovementTypeThumbnailsProvider movementTypeThumbnails,
    IDefaultThumbnailService defaultThumbnails,
    ITemplatesContainer templates,
    IMetadataProvider metadata,
    LocalUserDataHolder userData)
{
    public Task Run(Level level)
    {
        movementTypeThumbnails.FetchMovementTypeThumbnails();
        return Task.WhenAll(
            UpdatePurchasesAndBalance(),
            templates.FetchFromServer([.. level.GetUsedTemplates(), metadata.DefaultTemplateId]),
            defaultThumbnails.Init());
    }

    private async Task UpdatePurchasesAndBalance()
    {
        // The balance is asked for second, and not at all if the purchases fail.
        await userData.UpdatePurchasedAssetsInfo();
        await userData.UpdateBalance();
    }
}
