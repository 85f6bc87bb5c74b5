/*
 * Opens the character editor once for each gender, undresses the avatar, colours its skin green
 * and tries one item of each cut through ICharacterEditor. Try compares the ids worn before,
 * during and after each item, and Change makes every step wait for the editor's CharacterChanged
 * event. Clothing is photographed in four poses, and SaveSheet joins the pictures into one PNG for
 * each gender. Faults are collected in _faults and fail the walk only at the end, so one bad item
 * does not hide the others.
 */
using Common;
using Engine.Avatars;
using Engine.Rendering;
using Extensions;
using Modules.AssetsStoraging.Core;
using Modules.CharacterManagement;
using Modules.KavomiUMA;
using Modules.WardrobeManaging;
using Navigation.Args;
using Ravura.ClientServer.Assets;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.StartPack.Metadata;
using Ravura.Models.Common;
using UIManaging.Pages.UmaEditorPage.Ui;

namespace Kavomi.Walk;

/// <summary>
/// Puts every cut of the wardrobe on a body of each gender and takes it off again. A sheet for each gender shows the clothes in four
/// poses on green skin, so that an eye finds at once where a body comes through.
/// </summary>
internal sealed class WardrobeItemsWalk : Walk
{
    private const int WIDTH = 150, HEIGHT = 210;
    /// <summary>
    /// With four poses an item takes four pictures, so a row holds 3 * 4 = 12 and a sheet is 12 *
    /// 150 = 1800 pixels wide.
    /// </summary>
    private const int ITEMS_IN_ROW = 3;

    private static readonly Color32 GREEN = new(0, 255, 0);

    /// <summary>Standing, walking, sitting, pointing up.</summary>
    private static readonly long[] POSES = [171, 175, 176, 203];

    private readonly List<string> _faults = [];
    private User _user = null!;

    private ICharacterEditor Editor => _user.Get<ICharacterEditor>();

    private UMACharacterEditorRoom Room => _user.World.Scenes.FindComponent<UMACharacterEditorRoom>()!;

    /// <summary>
    /// Sorted, so that two readings can be compared with SequenceEqual whatever order the editor
    /// lists the items in.
    /// </summary>
    private long[] Worn => [.. Editor.AppliedWardrobeItems.Select(item => item.Wardrobe!.Id).Order()];

    protected override void Run()
    {
        VisitAs("sunny", user =>
        {
            _user = user;
            foreach (var gender in user.Get<IMetadataProvider>().MetadataStartPack!.GetRaces().SelectMany(race => race.Genders))
                Try(gender);
        });
        Expect(_faults.Count == 0, "that every item can be worn:\n" + string.Join('\n', _faults));
    }

    /// <summary>Two items of one cut are named alike but for the number of their colours.</summary>
    private static string CutOf(WardrobeShortInfo item) =>
        item.Name.LastIndexOf("_v", StringComparison.Ordinal) is > 0 and var end ? item.Name[..end] : item.Name;

    private void Try(Gender gender)
    {
        OpenEditor(gender);
        var filter = new WardrobeFilter { GenderId = gender.Id, TakeNext = 500 };
        // Keeps the first item of each cut: "Coat_v1" and "Coat_v2" both count as "Coat". A name
        // without "_v", or with it only at the very start, stands for itself.
        var items = _user.Await(_user.Get<IRavura>().GetWardrobeList(filter)).Models.DistinctBy(CutOf);
        // Loaded once for each gender and only after OpenEditor, because the poses build on the
        // animator controller of the open room.
        var poses = Array.ConvertAll(POSES, LoadPose);
        var pictures = new List<Texture>();
        foreach (var item in items)
        {
            // Read anew for every item, so that an undo which leaves something behind is charged
            // to its own item and not to those after it.
            var before = Worn;
            Change(() => Editor.ChangeWardrobeItem(item.Id));
            if (!Worn.Contains(item.Id)) _faults.Add($"{gender.Identifier}: {item.Name} cannot be put on");
            if (IsClothing(item)) pictures.AddRange(poses.Select(Photograph));

            Change(() => Editor.Undo());
            if (!Worn.SequenceEqual(before)) _faults.Add($"{gender.Identifier}: {item.Name} cannot be taken off");
        }

        SaveSheet(pictures, $"gender-{gender.Id}.png");
        // Back to the feed, from where the next gender's editor is opened.
        _user.Pages!.MoveBack();
        _user.WaitForPage(PageId.Feed);
    }

    private void OpenEditor(Gender gender)
    {
        var universe = _user.Get<IMetadataProvider>().MetadataStartPack!.GetUniverseByGenderId(gender.Id)!;
        var styles = _user.Await(_user.Get<CharacterManager>().GetCharacterStyles(universe.Id))!;
        // A style decides which body the editor shows; First throws if the universe has none for
        // this gender.
        _user.Pages!.MoveNext(new UmaEditorArgs { Style = styles.First(style => style.GenderId == gender.Id) });
        new WardrobeUser(_user).WaitUntilReady();

        var isBare = false;
        // Subscribed before the undressing starts, so that the event is not missed even if it is
        // raised during the call.
        Editor.RemoveAllWardrobesCommandFinished += OnFinished;
        Editor.UndressCharacter();
        _user.WaitUntil(() => isBare, "the bare body");
        Editor.RemoveAllWardrobesCommandFinished -= OnFinished;
        Room.Avatar!.SetColor("Skin", GREEN);

        void OnFinished() => isBare = true;
    }

    /// <summary>
    /// Looks up the type of the item's category; anything that isn't clothing is still put on and
    /// taken off, but not photographed.
    /// </summary>
    private bool IsClothing(WardrobeShortInfo item) => _user.Get<ClothesCabinet>().Categories
        .First(category => category.Id == item.WardrobeCategoryId).WardrobeCategoryTypeId == Constants.Wardrobes.CLOTHES_CATEGORY_TYPE_ID;

    /// <summary>
    /// Each call has its own flag and handler, and removes the handler afterwards, so an earlier
    /// step's event cannot end a later wait.
    /// </summary>
    private void Change(Action change)
    {
        var isChanged = false;
        Editor.CharacterChanged += OnChanged;
        change();
        _user.WaitUntil(() => isChanged, "the change");
        Editor.CharacterChanged -= OnChanged;

        void OnChanged(IEntity[] worn) => isChanged = true;
    }

    private AnimatorOverrideController LoadPose(long id)
    {
        var pose = new AnimatorOverrideController(Room.RoomCharacterController);
        var animations = _user.Get<RoomAnimations>();
        animations.Override(pose, UMACharacterEditorRoom.IDLE_STATE, _user.Await(animations.GetBodyAnimation(id)));
        // The animation lands in the idle slot some time after the call, so the pose is handed out
        // only once that slot is filled.
        _user.WaitUntil(() => pose[UMACharacterEditorRoom.IDLE_STATE] is not null, $"pose {id}");
        return pose;
    }

    private Texture Photograph(AnimatorOverrideController pose)
    {
        var animator = Room.Avatar!.GetComponent<Animator>()!;
        animator.Overrides = pose;
        // Starts at 0.3 of the animation's length, so every item is seen at the same moment of a
        // pose.
        animator.Play(UMACharacterEditorRoom.IDLE_STATE, 0, 0.3f);
        // Skin and cloth around a joint follow in the same frame.
        _user.Step();
        return Room.RoomCamera.TakePicture(WIDTH, HEIGHT);
    }

    /// <summary>
    /// Destroys the pictures it is given as soon as they are copied; the caller must not use them
    /// afterwards.
    /// </summary>
    private static void SaveSheet(List<Texture> pictures, string name)
    {
        var columns = ITEMS_IN_ROW * POSES.Length;
        // Rounds up: 25 pictures in 12 columns give (25 + 11) / 12 = 3 rows.
        var rows = (pictures.Count + columns - 1) / columns;
        var sheet = new Texture(columns * WIDTH, rows * HEIGHT);
        foreach (var (index, picture) in pictures.Index())
        {
            // The first row gets the greatest y. With 3 rows, picture 13 goes to column 1 and row
            // 1, at x = 150 and y = (3 - 1 - 1) * 210 = 210.
            sheet.SetPixels(index % columns * WIDTH, (rows - 1 - index / columns) * HEIGHT, WIDTH, HEIGHT, picture.GetPixels());
            picture.Destroy();
        }

        File.WriteAllBytes(Path.Combine(PicturesOf("wardrobe-items"), name), sheet.EncodePng());
        sheet.Destroy();
    }
}
