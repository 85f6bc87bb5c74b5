/*
 * Opens the recording editor, changes the parts of a scene one at a time, picks a song and records
 * a take. Choose builds the deeds for the parts, each from a button's name and a function that
 * reads the part's present value. PrepareEditor makes the editor ready and forgets the last
 * choice; the checks then compare the editor's state with _before, _chosen or _takes, which are
 * set along the way.
 */
using Extensions;
using Models;
using Navigation.Args;
using Navigation.Bar;
using UIManaging.Common;
using UIManaging.Pages.LevelEditor.Selection;
using UIManaging.Pages.MusicSelection;

namespace Kavomi.Walk;

/// <summary>Sets a scene in the recording editor.</summary>
internal sealed class FaultsRecordWalk : FaultSearch
{
    private const int MOST_CHARACTERS = 3;
    private const double TAKE_SECONDS = 1.5;

    /// <summary>Of the addresses of what a scene is made of.</summary>
    private static readonly string[] PARTS =
        ["client/api/assets", "client/api/character", "client/api/Outfit", "MusicProvider", "MainFile"];

    /// <summary>
    /// Ids of the assets and songs chosen since PlanDeeds last ran, so that the deeds go for new
    /// ones while there are any.
    /// </summary>
    private readonly HashSet<long> _used = [];
    /// <summary>
    /// Null until a deed has made its choice; after that it holds until the next PrepareEditor, so
    /// a repeated try goes for the same item.
    /// </summary>
    private long? _chosen;
    private long? _before;
    private int _takes;

    protected override TimeSpan TimeToFinish => TimeSpan.FromMinutes(2);

    protected override Deed[] PlanDeeds(User user)
    {
        var (random, editor) = (new RandomUser(user), new EditorUser(user));
        _used.Clear();
        return
        [
            new Deed("open the editor", Open, () => user.Pages!.IsCurrentPage(PageId.LevelEditor) && user.Sees(EditorUser.Cell(_ => true)))
            {
                Prepare = ReturnToFeed,
            },
            Choose("Place", ev => ev.GetSetLocationId(), "Stages"),
            Choose("Moves", ev => ev.GetFirstCharacterController()!.GetBodyAnimation()?.Id),
            Choose("Camera", ev => ev.GetCameraAnimationTemplateId()),
            Choose("Outfit", ev => ev.GetFirstCharacterController()!.Outfit?.Id),
            Choose("Effects", ev => ev.GetVfx()?.Id, "Sparkles"),
            Choose("Filters", ev => ev.GetCameraFilterVariant()?.Id, "Color"),
            Choose("Cast", ev => ev.CharactersCount(), "Friends"),
            new Deed("choose a song", ChooseSong, () => editor.Event.GetSong()?.Id == _chosen && !editor.Levels.IsLoadingAssets()
                && !user.Sees(Target.Of<MusicSelectionPage>()))
            {
                Prepare = PrepareEditor,
            },
            new Deed("record a take", () => user.Hold(Target.Named("Record"), () => user.Watch(TAKE_SECONDS)), () => editor.Takes > _takes)
            {
                Prepare = () =>
                {
                    PrepareEditor();
                    // Read only once the editor is ready, so that reopening it can't change the
                    // number the check compares with.
                    _takes = editor.Takes;
                },
                IsFoundAgain = () => false,
            },
        ];

        void ReturnToFeed()
        {
            editor.GiveUp();
            random.ReturnToFeed();
        }

        void Open()
        {
            if (user.Pages!.IsCurrentPage(PageId.LevelEditor)) return; // only a part of it has failed
            // A repeated try may have left the feed already, and then it goes straight on to the
            // button for a new level.
            if (user.Pages.IsCurrentPage(PageId.Feed)) user.Tap<NavBarCreateButton>();
            user.Tap<CreateNewLevelButton>();
            user.Tap("Use");
        }

        void PrepareEditor()
        {
            // A leftover id would make the next deed choose the same item again, and its value
            // might then not change.
            _chosen = null;
            var isInEditor = user.Pages!.IsCurrentPage(PageId.LevelEditor);
            if (isInEditor && user.Sees(Target.Named("Sheet"))) editor.CloseSheet();
            // The scene is kept while it has one or two characters, so that the cast can still
            // grow; at three, the editor is left through the feed and opened anew.
            if (isInEditor && editor.Event.CharactersCount() < MOST_CHARACTERS)
            {
                editor.WaitUntilReady();
                return;
            }

            ReturnToFeed();
            editor.Open();
        }

        // The value that read gives is an id for some parts and, for the cast, the number of
        // characters: when _before is 1, the check passes at 2. It also waits until the editor
        // neither loads nor changes assets, as the value alone could differ too early.
        Deed Choose(string button, Func<Event, long?> read, string? tab = null)
        {
            return new Deed($"choose {button}", Tap,
                () => read(editor.Event) != _before && !editor.Levels.IsLoadingAssets() && !editor.Levels.IsChangingAsset)
            {
                Prepare = () =>
                {
                    PrepareEditor();
                    _before = read(editor.Event);
                },
            };

            void Tap()
            {
                // An open sheet means that an earlier try has come this far, so the button isn't
                // tapped again.
                if (!user.Sees(Target.Named("Sheet")))
                {
                    // When the button isn't in sight, MoreButtons is tapped first to bring it out.
                    if (!user.Sees(Target.Named(button))) user.Tap(Target.Named("MoreButtons"));
                    user.Tap(Target.Named(button));
                }

                if (tab is not null) user.Tap(tab);
                user.WaitFor(EditorUser.Cell(IsFree));
                // Contains is false for unused ids, and false sorts before true, so an unused item
                // comes first. Of 5, 8 and 9 with 5 used, 8 is chosen; when all are used, the
                // first of them is taken again.
                _chosen ??= EditorUser.Cell(IsFree).Candidates
                    .Select(cell => cell.GetComponent<AssetSelectionItemView>()!.ContextData!.ItemId)
                    .OrderBy(_used.Contains).First();
                _used.Add(_chosen.Value);
                user.Tap(EditorUser.Cell(item => item.ItemId == _chosen));
            }
        }

        void ChooseSong()
        {
            if (!user.Sees(Target.Of<MusicSelectionPage>())) user.Tap(Target.Of<SongSelectedPreviewManager>());
            user.Tap("Moods");
            // Add is true only for an id that isn't in the set yet, so the condition finds an
            // unused song and marks it in one step. Rows without data are passed over.
            _chosen ??= user.WaitFor<SongItem>(song => song.ContextData is { } data && _used.Add(data.Id)).ContextData!.Id;
            user.Tap<SongItem>(song => song.ContextData?.Id == _chosen);
            user.Tap("Use sound");
        }
    }

    /// <summary>
    /// Thumbnails are left out even where their address has one of the PARTS in it.
    /// </summary>
    protected override bool Concerns(string kind) =>
        !kind.Contains("Thumbnail") && PARTS.Any(kind.Contains);

    /// <summary>
    /// A cell that is selected already would change nothing when tapped. Access is asked of
    /// characters only; other items need just be unselected and unlocked.
    /// </summary>
    private static bool IsFree(AssetSelectionItemModel item) =>
        item is { IsSelected: false, IsLocked: false } and not AssetSelectionCharacterModel { HasAccess: false };
}
