/*
 * Offers public and private as two choices and keeps the answer in IsPublic for its owner to read.
 */
using UIManaging.Common;
using UIManaging.Localization;

namespace UIManaging.Pages.Crews;

/// <summary>Lets the user say who may join.</summary>
public sealed class CrewPrivacyView : Component
{
    [Expected] private ViewSpawner _choices = null!;

    [Inject] private CrewPageLocalization _texts = null!;

    public bool IsPublic { get; private set; }

    public void Show(bool isPublic)
    {
        IsPublic = isPublic;
        // A tap calls Show again, which rebuilds both choices, so one is always marked.
        _choices.ShowChoices([new(_texts.PublicCrew, isPublic, () => Show(true)), new(_texts.PrivateCrew, !isPublic, () => Show(false))]);
    }
}
