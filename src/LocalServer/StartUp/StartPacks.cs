/*
 * Puts together what a client loads at its start: the caller's own assets, the files to fetch
 * ahead, and the wardrobe categories for each gender. GetOwnAssets depends on the caller; the
 * other two derive their answer from the shared StartPack, the tables and the default template. As
 * StartPack serves all requests, the wardrobe methods build new categories and clone a
 * sub-category before changing it.
 */
using Extensions;
using LocalServer.Catalogue;
using LocalServer.Characters;
using LocalServer.Economy;
using LocalServer.Levels;
using LocalServer.People;
using LocalServer.Web;
using LocalServer.World;
using Ravura.Models.ClientServer.StartPack;
using Ravura.Models.ClientServer.StartPack.Metadata;
using Ravura.Models.Common;

namespace LocalServer.StartUp;

/// <summary>The start packs that differ from user to user, or follow from others.</summary>
public class StartPacks(
    StartPack pack, WorldTables tables, WardrobeItems clothes, Templates templates, LevelReader levels, CharacterStore characters,
    PeopleStore people, Purchases purchases, Ledger ledger, ServerSettings settings, Caller caller)
{
    /// <summary>
    /// Marks the sub-categories whose colours are tones of skin; only these are changed by
    /// GiveSkinOf.
    /// </summary>
    private const long SKIN = 1;

    public DefaultUserAssets GetOwnAssets()
    {
        var person = people.Get(caller.Id);
        // Checked before anything else is gathered, so a blocked user gets the refusal and no
        // assets. The nickname is compared without regard to case.
        if (settings.BlockedUsers.Contains(person.Nickname, StringComparer.OrdinalIgnoreCase))
            throw new Refusal(StatusCodes.Status403Forbidden, "AccountBlocked", "Your account is blocked.");

        // HasInvitationReward is true only for somebody who was invited and whose ledger has no
        // entry for that reward yet, so it turns false once the entry is written.
        return new DefaultUserAssets
        {
            MainCharacterId = person.MainCharacterId,
            MainCharacterIds = [.. person.MainCharacters.Values],
            UserCharacters = [.. characters.OwnedBy(person.Id).Select(character => characters.Describe(character, person))],
            HasInvitationReward = person.InviterId is not null && !ledger.Has(person.Id, Invitations.INVITEE_REWARD),
            TemplateId = templates.Default,
            TemplateEventId = templates.FirstEventOf(templates.Default),
            OnboardingTemplateId = templates.ForOnboarding,
            PurchasedAssetsData = purchases.Get(person.Id),
        };
    }

    /// <summary>Only what the default template and every avatar need, and only what is there: one missing file fails them all.</summary>
    public PreFetchPack GetPreFetch()
    {
        // The level behind the default template decides which animations and places are fetched
        // ahead. Filters and effects stay empty in the pack even if that level uses some.
        var level = levels.Read(templates.LevelOf(templates.Default));
        return new PreFetchPack
        {
            BodyAnimations = WithMainFile(level.BodyAnimations),
            SetLocationBundles = WithMainFile(level.SetLocations.Select(place => place.SetLocationBundle)),
            UmaBundles = WithMainFile(pack.Metadata.GlobalUmaBundles ?? []),
            CameraFilterVariants = [],
            Vfxs = [],
        };
    }

    /// <summary>
    /// FitTo runs first and may empty a category; the count is tested on its result, so a category
    /// can be listed for one gender and missing for another. A sub-category stays if it has
    /// adjustments, whatever the gender, or if at least one piece of clothing in it fits.
    /// </summary>
    public List<WardrobeCategoriesForGender> GetWardrobeCategories() =>
    [
        .. pack.Metadata.Genders.Select(gender => new WardrobeCategoriesForGender
        {
            GenderId = gender.Id,
            WardrobeCategories = [.. pack.Metadata.WardrobeCategories.Select(category => FitTo(gender.Id, category))
                .Where(category => category.SubCategories.Count > 0)],
        }),
    ];

    /// <summary>Without the sub-categories in which there is nothing for a gender, and with its own tones of skin.</summary>
    private WardrobeCategory FitTo(long gender, WardrobeCategory category) => new()
    {
        Id = category.Id,
        Name = category.Name,
        WardrobeCategoryTypeId = category.WardrobeCategoryTypeId,
        SortOrder = category.SortOrder,
        Files = category.Files,
        HasSubCategoryAll = category.HasSubCategoryAll,
        HasNew = category.HasNew,
        SubCategories =
        [
            .. category.SubCategories.Where(sub => sub.UmaAdjustments is { Count: > 0 }
                || clothes.All.Any(item => item.Fits(gender) && item.WardrobeSubCategoryIds?.Contains(sub.Id) == true))
                .Select(sub => GiveSkinOf(gender, sub)),
        ],
    };

    private WardrobeSubCategory GiveSkinOf(long gender, WardrobeSubCategory category)
    {
        var skin = tables.All<Skin>("wardrobe/skins").FirstOrDefault(skin => skin.GenderId == gender);
        // A gender without a row in the table keeps the usual tones, and so does a sub-category
        // with another colour id. Both return the shared object itself, so callers mustn't change
        // it.
        if (skin is null || category.UmaSharedColorId != SKIN) return category;

        // Writing to the shared object would replace the id 1 for good. The next gender's test
        // against SKIN would then fail, and that gender would keep the tones of the one before.
        var copy = category.Clone();
        copy.UmaSharedColorId = skin.UmaSharedColorId;
        return copy;
    }

    /// <summary>
    /// Cuts each entity down to its main file and drops those left with none. An entity with a main
    /// file and two others gives one entry with one file; an entity with only others gives no
    /// entry. The second test has to follow the cut, as it counts what remains.
    /// </summary>
    private static List<PreFetchEntityInfo> WithMainFile(IEnumerable<IFilesAttachedEntity> entities) =>
    [
        .. entities.Select(entity =>
            new PreFetchEntityInfo { Id = entity.Id, Files = [.. entity.Files.Where(file => file.FileType == FileType.MainFile)] })
            .Where(entity => entity.Files.Count > 0),
    ];

    /// <summary>The tones for people who have others than most.</summary>
    private sealed record Skin(long GenderId, long UmaSharedColorId);
}
