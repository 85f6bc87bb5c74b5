using Extensions;
using Models;
using Ravura.Models.ClientServer.Assets;

namespace Modules.LevelManaging.Editing;

/// <summary>A body animation, and the characters that are to get it.</summary>
internal sealed record BodyAnimLoadArgs(BodyAnimationInfo BodyAnimation, IReadOnlyCollection<CharacterController> CharacterController);

/// <summary>Gives characters other body animations. One animation of a group stands for the whole group.</summary>
internal sealed class BodyAnimationChanger(
    SingleCharacterBodyAnimationChangingAlgorithm singleAlgorithm, GroupedBodyAnimationChangingAlgorithm groupedAlgorithm) : BaseChanger
{
    private CancellationTokenSource? _latest;

    /// <summary>Also ends as updated when a load has failed, or a newer change has overtaken it.</summary>
    public async Task Run(Event ev, IReadOnlyCollection<BodyAnimLoadArgs> bodyAnimLoadArgs)
    {
        if (bodyAnimLoadArgs.Count == 0) throw new ArgumentNullException("RequestedChanges");

        var (former, cancellation) = (_latest, new CancellationTokenSource());
        _latest = cancellation;
        former?.Cancel();

        var first = bodyAnimLoadArgs.First().BodyAnimation;
        BodyAnimationChangingAlgorithmBase algorithm =
            bodyAnimLoadArgs.Count == 1 && first.BodyAnimationGroupId is not null ? groupedAlgorithm : singleAlgorithm;
        foreach (var request in bodyAnimLoadArgs) InvokeAssetStartedUpdating(DbModelType.BodyAnimation, request.BodyAnimation.Id);

        try
        {
            await algorithm.Run(ev, bodyAnimLoadArgs, cancellation.Token);
        }
        catch (Exception exception)
        {
            OnFail(exception.Message, first.Id, DbModelType.BodyAnimation);
            throw;
        }

        InvokeAssetUpdated(DbModelType.BodyAnimation);
    }
}
