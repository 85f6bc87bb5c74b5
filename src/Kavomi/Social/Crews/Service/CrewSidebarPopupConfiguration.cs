/*
 * Carries what the crew sidebar opens with: a crew to fall back on, a callback for its hiding and
 * the starting tab.
 */
using Ravura.Models.ClientServer.Crews;

namespace UIManaging.PopupSystem.Configurations;

public sealed class CrewSidebarPopupConfiguration(CrewModel model, Action? onSlideOutStarted, bool showRequests)
    : PopupConfiguration(PopupType.CrewSidebar, null, null)
{
    public CrewModel Model => model;
    public Action? OnSlideOutStarted => onSlideOutStarted;
    public bool ShowRequests => showRequests;
}
