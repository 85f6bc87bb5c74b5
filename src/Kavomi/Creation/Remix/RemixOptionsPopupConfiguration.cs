/*
 * Carries the callbacks for the user's answer to the popup; an answer without one stays null.
 */
namespace UIManaging.PopupSystem.Configurations;

public sealed class RemixOptionsPopupConfiguration() : PopupConfiguration(PopupType.RemixOptions, null, null)
{
    public Action? OnSimpleRemixChosen { get; init; }
    public Action? OnShuffledRemixChosen { get; init; }
    public Action? OnCancelled { get; init; }
}
