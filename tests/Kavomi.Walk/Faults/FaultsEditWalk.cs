/*
 * Plans deeds that change a recorded take, and two that carry a video on, to the publish page or
 * into the drafts. Choose builds the four changing deeds from a button, an optional tab and a
 * function that reads the asset's id from the editor's event. Its Prepare notes that id in
 * _before, Tap picks another item, and the check asks for a different id with no loading left.
 * _used is shared by the four, so that items not yet taken come first.
 */
using Extensions;
using Models;
using Modules.UserScenarios.Common;
using Navigation.Args;
using UIManaging.Pages.LevelEditor.Selection;
using ILevelService = Common.RavuraAdapter.ILevelService;

namespace Kavomi.Walk;

/// <summary>Changes takes after they were recorded, and keeps them.</summary>
internal sealed class FaultsEditWalk : FaultSearch
{
    /// <summary>
    /// Ids that Tap has picked since the last PlanDeeds. They are only put behind the others, never
    /// ruled out.
    /// </summary>
    private readonly HashSet<long> _used = [];
    /// <summary>
    /// Null until Tap picks an item. It then stays until the next Prepare, so a repeated Tap goes
    /// for the same item and not for yet another.
    /// </summary>
    private long? _chosen;
    private long? _before;

    protected override TimeSpan TimeToFinish => TimeSpan.FromMinutes(2);

    protected override Deed[] PlanDeeds(User user)
    {
        var (random, recording, editor) = (new RandomUser(user), new EditorUser(user), new PostRecordUser(user));
        _used.Clear();
        return
        [
            Choose("Place", ev => ev.GetSetLocationId()),
            Choose("Moves", ev => ev.GetFirstCharacterController()!.GetBodyAnimation()?.Id),
            Choose("Effects", ev => ev.GetVfx()?.Id, "Sparkles"),
            Choose("Filters", ev => ev.GetCameraFilterVariant()?.Id, "Color"),
            new Deed("go on to publish", () => user.Tap("Next"), () => user.Pages!.IsCurrentPage(PageId.PublishPage))
            {
                Prepare = () =>
                {
                    // An existing draft is opened, and going on to publish must not add one, hence
                    // the Growth of 0.
                    OpenDraft();
                    editor.WriteCaption("Hello");
                },
                Count = CountDrafts,
                Growth = 0,
            },
            new Deed("keep a new video as a draft", KeepDraft, () => !user.Pages!.IsCurrentPage(PageId.LevelEditor))
            {
                Prepare = RecordVoice,
                Count = CountDrafts,
            },
        ];

        void ReturnToFeed()
        {
            recording.GiveUp();
            random.ReturnToFeed();
        }

        // Asks for 99 drafts at most; beyond that a new one wouldn't raise the count.
        int CountDrafts() => user.Await(user.Get<IRavura>().GetLevelDrafts(99, 0)).Models!.Length;

        void OpenDraft()
        {
            ReturnToFeed();
            // Needs at least one draft, as the index throws on an empty list. The editor is then
            // started through the scenario manager, without a way through the drafts page.
            var latest = user.Await(user.Get<IRavura>().GetLevelDrafts(1, 0)).Models![0].Id;
            user.Get<IScenarioManager>().ExecuteDraftEditing(user.Await(user.Get<ILevelService>().GetLevelAsync(latest)).Level!);
            editor.WaitUntilReady();
        }

        void RecordVoice()
        {
            ReturnToFeed();
            recording.Open();
            // Only an event with music has to be switched to the microphone. The voice must be
            // ready before the take is recorded below.
            if (recording.Event.HasMusic())
            {
                user.Tap(Target.Named("Microphone"));
                user.Tap("Yes");
                recording.WaitForVoice();
            }

            recording.RecordTake();
        }

        void KeepDraft()
        {
            user.Tap(Target.Named("Exit"));
            user.Tap(Target.Containing("draft"));
        }

        Deed Choose(string button, Func<Event, long?> read, string? tab = null)
        {
            // Compares with _before and not with _chosen, so any new id counts, but only after the
            // assets have finished loading.
            return new Deed($"change {button}", Tap,
                () => read(editor.Event) != _before && !editor.Levels.IsLoadingAssets() && !editor.Levels.IsChangingAsset)
            {
                Prepare = () =>
                {
                    _chosen = null;
                    // Outside the editor a draft is opened; inside it only an open sheet is
                    // closed. The take is otherwise left as it is, so changes of several deeds add
                    // up on it.
                    if (!user.Pages!.IsCurrentPage(PageId.PostRecordEditor))
                    {
                        OpenDraft();
                    }
                    else if (user.Sees(Target.Named("Sheet")))
                    {
                        recording.CloseSheet();
                        editor.WaitUntilReady();
                    }

                    // Read last, because opening a draft brings another event with other assets.
                    _before = read(editor.Event);
                },
            };

            void Tap()
            {
                if (!user.Sees(Target.Named("Sheet"))) user.Tap(Target.Named(button));
                if (tab is not null) user.Tap(tab);
                // The cells must be there before the choice, since First throws when there are
                // none.
                user.WaitFor(EditorUser.Cell(item => !item.IsSelected));
                // False sorts before true and equals keep their order, so the first unused item
                // wins. Of 3, 5 and 8 with 3 used, it takes 5; if all are used, it takes 3 again.
                _chosen ??= EditorUser.Cell(item => !item.IsSelected).Candidates
                    .Select(cell => cell.GetComponent<AssetSelectionItemView>()!.ContextData!.ItemId).OrderBy(_used.Contains).First();
                _used.Add(_chosen.Value);
                user.Tap(EditorUser.Cell(item => item.ItemId == _chosen));
            }
        }
    }

    protected override bool Concerns(string kind) =>
        kind.Contains("client/api/Level") || kind.Contains("client/api/assets") || kind.Contains("uploads") || kind.Contains("MainFile");
}
