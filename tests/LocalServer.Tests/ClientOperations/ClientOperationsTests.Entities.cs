/*
 * Lists the calls that save, read, change and delete entities of any type, run on two objects held
 * in fields.
 */
using Ravura.AssetManagerServer;
using Ravura.Models.AsseManager;

namespace LocalServer.Tests.ClientOperations;

public partial class ClientOperationsTests
{
    private Operations Entities => new()
    {
        () => _sunny.PreUploadFiles(_draft, true),
        () => _sunny.PostAsync(_draft),
        () => _sunny.GetAsync<Level>(_draft.Id),
        () => _sunny.GetAsync(new Query<Level>()),
        () => _sunny.UpdateAsync(_draft),
        () => _sunny.UpdateAsync(new DifferenceDeepUpdateReq<Level>(_draft, new Level { Id = _draft.Id, LanguageId = 2 })),
        () => _sunny.DeleteAsync<Level>(_draft.Id),
        () => _sunny.PostAsync(_scene),
        () => _sunny.UpdateFilesAsync<Event>(_scene.Id, [Picture()]),
    };

    /// <summary>
    /// A field rather than a local object, because PostAsync has to leave the new id where the
    /// later entries read it.
    /// </summary>
    private readonly Level _draft = new() { Event = [new Event { LevelSequence = 1, Files = [Picture()] }] };
    private readonly Event _scene = new() { LevelSequence = 1, Files = [Picture()] };
}
