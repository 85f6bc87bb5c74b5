/*
 * Lists the races that belong to a universe and reports the chosen one through the page arguments;
 * moving on is left to whoever opened the page. The items are copied from a template on each
 * display and destroyed when the page begins to hide, so none of them outlives the arguments it
 * was made for.
 */
using Extensions;
using Modules.AssetsStoraging.Core;
using Navigation.Args;
using Navigation.Core;
using Ravura.Models.ClientServer.StartPack.Metadata;
using UIManaging.Common;

namespace UIManaging.Pages.RaceSelectionPage;

/// <summary>Offers the race of each universe, and only reports the choice.</summary>
public sealed class RaceSelectionPage : GenericPage<RaceSelectionPageArs>
{
    [Expected] private Transform _list = null!;
    [Expected] private RaceItem _raceItemTemplate = null!;
    [Expected] private Button _backButton = null!;

    [Inject] private IMetadataProvider _metadataProvider = null!;

    private readonly List<RaceItem> _raceItems = [];

    public override PageId Id => PageId.RaceSelection;

    /// <summary>
    /// Attached once, so the arguments are read at the click and not captured: each opening can
    /// bring others.
    /// </summary>
    protected override void OnInit(PageManager pageManager) => _backButton.OnClick += () => OpenPageArgs.MoveBackRequested?.Invoke();

    protected override void OnDisplayStart(RaceSelectionPageArs args)
    {
        base.OnDisplayStart(args);
        _backButton.SceneObject.SetActive(args.MoveBackRequested is not null);
        var startPack = _metadataProvider.MetadataStartPack!;
        // A race without a universe is left out, because the item takes its name, picture and tag
        // from the universe. Races with equal SortOrder keep the order of GetRaces.
        var offers = from race in startPack.GetRaces()
                     let universe = startPack.GetUniverseByRaceId(race.Id)
                     where universe is not null
                     orderby universe.SortOrder
                     select (race, universe);
        foreach (var (race, universe) in offers)
        {
            var item = _raceItemTemplate.SceneObject.Copy(_list).GetComponent<RaceItem>()!;
            item.Init(universe, () => args.RaceSelected?.Invoke(race));
            _raceItems.Add(item);
        }
    }

    protected override void OnHidingBegin(Action? onComplete)
    {
        // Without this the next display would add its items below the old ones.
        foreach (var item in _raceItems) item.SceneObject.Destroy();
        _raceItems.Clear();
        base.OnHidingBegin(onComplete);
    }
}

public sealed class RaceItem : Component
{
    [Expected] private Button _button = null!;
    [Expected] private Label _text = null!;
    [Expected] private ThumbnailLoader _image = null!;
    [Expected] private SceneObject _newItemTag = null!;

    public void Init(Universe universe, Action onClicked)
    {
        _text.Text = universe.Name;
        _newItemTag.SetActive(universe.IsNew);
        _image.Initialize(universe);
        // Adds a handler and removes none, so Init belongs to a fresh copy; called twice, one
        // click would report twice.
        _button.OnClick += onClicked;
    }
}
