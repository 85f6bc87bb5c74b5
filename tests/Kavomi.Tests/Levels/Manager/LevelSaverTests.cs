using Common.RavuraAdapter;
using Extensions;
using Models;
using Modules.LevelManaging.Editing.LevelManagement;
using Modules.TempSaves.Manager;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.Level;
using Ravura.Models.ClientServer.Level.Full;
using Ravura.Results;
using UIManaging.Pages.PublishPage;

namespace Kavomi.Tests.Levels.Manager;

public sealed class LevelSaverTests : IDisposable
{
    private readonly AppWorld _app = new();
    private readonly List<long?> _sent = [];
    private readonly List<long> _sentIds = [];
    private readonly List<LevelFullInfo> _drafts = [];
    private readonly UnfinishedVideos _videos;
    private readonly LevelSaver _saver;

    private Task _line = Task.CompletedTask;
    private bool _isLevelTaken = true;
    private bool _isAnswerLost;
    private bool _hasLoggedOut;
    private int _savedOutfits;
    private int _ends;
    private DateTime _draftMadeAt;

    public LevelSaverTests()
    {
        var server = StandIn<IRavura>.Create().OnGet(nameof(IRavura.Profile), () => null)
            .On(nameof(IRavura.SaveOutfitAsync), _ => SaveOutfit())
            .On(nameof(IRavura.GetLevelDrafts), _ => Task.FromResult(
                _hasLoggedOut ? ArrayResult<LevelShortInfo>.Cancelled() : new ArrayResult<LevelShortInfo>([.. _drafts.Select(Describe)])))
            .On(nameof(IRavura.GetLevel), arguments => Task.FromResult(Open(_drafts.Find(draft => draft.Id == (long)arguments[0]!)!)));
        var levels = StandIn<ILevelService>.Create().On(nameof(ILevelService.SaveLevelAsync), arguments =>
        {
            var level = (Level)arguments[0]!;
            _sent.Add(level.GetFirstEvent()!.CharacterController?.FirstOrDefault()?.OutfitId);
            _sentIds.Add(level.Id);
            _draftMadeAt = DateTime.UtcNow;
            if (_isAnswerLost) _drafts.Add(new() { Id = 7, Event = [.. level.Event.Select(ev => new EventFullInfo { Length = ev.Length })] });
            return Answer(new LevelResult { IsSuccess = _isLevelTaken, IsCancelled = _hasLoggedOut, IsLost = _isAnswerLost });
        });
        var thumbnails = StandIn<IDefaultThumbnailService>.Create()
            .On(nameof(IDefaultThumbnailService.FillMissedEventThumbnailsByDefault), _ => null);
        var files = new TempFileManager();
        _videos = new UnfinishedVideos(files, server.Object, new UnsentVideoMessages(files, server.Object));
        _saver = new LevelSaver(levels.Object, server.Object, thumbnails.Object, new DraftChoices(files, server.Object), _videos);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Who_saves_a_level_once_more_sends_it_with_the_same_outfit(bool isLevelTaken)
    {
        _isLevelTaken = isLevelTaken;

        Save(MakeLevel());
        _app.StepUntil(() => _ends == 1);
        Save(MakeLevel());
        _app.StepUntil(() => _ends == 2);

        Assert.Equal([1, 1], _sent);
    }

    /// <summary>The server makes another draft of one that was deleted on another device.</summary>
    [Theory]
    [InlineData(-3, 0)]
    [InlineData(5, 5)]
    public void Who_has_edited_on_after_an_answer_was_lost_makes_no_second_draft(long id, long firstSentId)
    {
        var level = MakeLevel();
        (level.Id, level.GetFirstEvent()!.Length, _isLevelTaken, _isAnswerLost) = (id, 1234, false, true);
        Save(level.Clone());
        _app.StepUntil(() => _ends == 1);

        (level.GetFirstEvent()!.Length, _isLevelTaken, _isAnswerLost) = (1000, true, false);
        Save(level.Clone());
        _app.StepUntil(() => _ends == 2);

        Assert.Equal([firstSentId, 7], _sentIds);
    }

    [Fact]
    public void Nor_does_he_when_the_server_has_refused_a_later_try()
    {
        (_isLevelTaken, _isAnswerLost) = (false, true);
        Save(new Level { Id = -1, Event = [new Event { Length = 1234 }] });
        _app.StepUntil(() => _ends == 1);
        _isAnswerLost = false;
        Save(new Level { Id = -1, Event = [new Event { Length = 1234 }] });
        _app.StepUntil(() => _ends == 2);

        _isLevelTaken = true;
        Save(new Level { Id = -1, Event = [new Event { Length = 1234 }] });
        _app.StepUntil(() => _ends == 3);

        Assert.Equal([0, 7, 7], _sentIds);
    }

    /// <summary>It has the same local id as one that was left while it, or an outfit in it, was being saved.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_next_level_does_not_take_the_draft_of_one_whose_answer_was_lost_only_then(bool hasNewOutfit)
    {
        var (line, level) = (new TaskCompletionSource(), hasNewOutfit ? MakeLevel() : new Level { Event = [new Event()] });
        (_line, _isLevelTaken, _isAnswerLost) = (line.Task, false, true);
        (level.Id, level.GetFirstEvent()!.Length) = (-1, 1234);
        Save(level);
        if (!hasNewOutfit) _app.StepUntil(() => _sentIds.Count == 1);

        _videos.TryDeleteFiles();
        _saver.ForgetOutfits();
        line.SetResult();
        _app.StepUntil(() => _ends == 1);
        Assert.Null(_videos.FindSent(new Level { Id = -1 })); // nor does it in the next run
        (_isLevelTaken, _isAnswerLost) = (true, false);
        Save(new Level { Id = -1, Event = [new Event { Length = 1000 }] });
        _app.StepUntil(() => _ends == 2);

        Assert.Equal([0, 0], _sentIds);
    }

    /// <summary>From his drafts, before he was asked about the unfinished video that had become one of them.</summary>
    [Fact]
    public void An_unfinished_video_does_not_replace_a_draft_with_which_the_user_has_gone_on()
    {
        _videos.SetAside(new Level { Id = -3 });
        _videos.NoteSent(-3, new SentDraft(0, [1234], DateTime.UtcNow));
        _drafts.Add(new() { Id = 7, Event = [new() { Length = 1234 }] });
        Save(new Level { Id = 7, Event = [new Event { Length = 1234 }] });
        _app.StepUntil(() => _ends == 1);

        _videos.TryDeleteFiles(); // those of the draft, which is done with
        _saver.LookFor(-3, _videos.FindSent(new Level { Id = -3 })!);
        Save(new Level { Id = -3, Event = [new Event { Length = 1000 }] });
        _app.StepUntil(() => _ends == 2);

        Assert.Equal([7, 0], _sentIds);
    }

    /// <summary>The user has made a remix of the same video since, on another device. One draft there can't be opened any more.</summary>
    [Fact]
    public void A_level_whose_answer_was_lost_is_the_first_draft_with_its_takes()
    {
        _draftMadeAt = DateTime.UtcNow;
        _drafts.AddRange([
            new() { Id = 8, Event = [new() { Length = 1234 }] }, new() { Id = 7, Event = [new() { Length = 1234 }] }, new() { Id = 6 },
        ]);
        _saver.LookFor(-3, new SentDraft(0, [1234], _draftMadeAt));

        Save(new Level { Id = -3, Event = [new Event { Length = 1000 }] });
        _app.StepUntil(() => _ends == 1);

        Assert.Equal([7], _sentIds);
    }

    /// <summary>All remixes of a video are equally long.</summary>
    [Fact]
    public void A_level_whose_answer_was_lost_does_not_overwrite_a_draft_that_was_made_later()
    {
        (_isLevelTaken, _isAnswerLost) = (false, true);
        Save(new Level { Id = -1, Event = [new Event { Length = 1234 }] });
        _app.StepUntil(() => _ends == 1);

        (_draftMadeAt, _isLevelTaken, _isAnswerLost) = (DateTime.UtcNow.AddMinutes(1), true, false);
        Save(new Level { Id = -1, Event = [new Event { Length = 1234 }] });
        _app.StepUntil(() => _ends == 2);

        Assert.Equal([0, 0], _sentIds);
    }

    [Fact]
    public void A_level_waits_for_an_outfit_that_is_still_being_saved()
    {
        var (line, level) = (new TaskCompletionSource(), MakeLevel());
        _line = line.Task;

        _ = _saver.SaveOutfit(level.GetFirstEvent()!.CharacterController.First().Outfit, genderId: 2, SaveOutfitMethod.Automatic);
        Save(level.Clone());
        line.SetResult();
        _app.StepUntil(() => _ends == 1);

        Assert.Equal((1, 1), (_savedOutfits, _sent.Single()));
    }

    [Fact]
    public void The_next_level_gets_an_outfit_of_its_own_though_it_looks_the_same()
    {
        Save(MakeLevel());
        _app.StepUntil(() => _ends == 1);
        _saver.ForgetOutfits();
        Save(MakeLevel());
        _app.StepUntil(() => _ends == 2);

        Assert.Equal([1, 2], _sent);
    }

    [Fact]
    public void Nobody_is_told_that_a_level_was_not_saved_whose_maker_has_logged_out_meanwhile()
    {
        (_isLevelTaken, _hasLoggedOut) = (false, true);

        Save(MakeLevel());
        _app.StepUntil(() => _sent.Count == 1);
        _app.Step(5);

        Assert.Equal(0, _ends);
    }

    [Fact]
    public void Nor_is_it_told_when_he_logs_out_while_a_lost_draft_is_looked_for()
    {
        (_isLevelTaken, _isAnswerLost) = (false, true);
        Save(new Level { Id = -1, Event = [new Event()] });
        _app.StepUntil(() => _ends == 1);

        _hasLoggedOut = true;
        Save(new Level { Id = -1, Event = [new Event()] });
        _app.Step(5);

        Assert.Equal(1, _ends);
    }

    public void Dispose() => _app.Dispose();

    private LevelShortInfo Describe(LevelFullInfo draft) => new() { Id = draft.Id, CreatedTime = _draftMadeAt };

    private static Result<LevelFullData> Open(LevelFullInfo draft) => draft.Event is null
        ? Result<LevelFullData>.Error("InaccessibleAssets", 400)
        : Result<LevelFullData>.Success(new() { Level = draft });

    private static Level MakeLevel()
    {
        var actor = new CharacterController();
        actor.SetOutfit(new OutfitFullInfo { Id = -1, Wardrobes = [new WardrobeFullInfo { Id = 5 }] });
        return new Level { Event = [new Event { CharacterController = [actor] }] };
    }

    private async Task<LevelResult> Answer(LevelResult result)
    {
        await _line;
        return result;
    }

    private async Task<Result<OutfitFullInfo>> SaveOutfit()
    {
        var id = ++_savedOutfits;
        await _line;
        return Result<OutfitFullInfo>.Success(new OutfitFullInfo { Id = id });
    }

    private void Save(Level level) => _saver.SaveLevel(level, onSaved: _ => _ends++, onFail: _ => _ends++);
}
