using Engine.Input;
using Engine.Windowing;
using Navigation.Core;
using SDL;
using UIManaging.PopupSystem;

namespace Modules.InputHandling;

/// <summary>The back key (Escape) goes to the popup in front, else to the view that asked for it last.</summary>
public interface IBackButtonEventHandler
{
    /// <summary>A persistent callback stays for further presses; any other is called once.</summary>
    void AddButton(SceneObject owner, Action? callback, bool persistent = false);

    void RemoveButton(SceneObject owner);

    /// <summary>Switches the key off and on. The last call wins.</summary>
    void ProcessEvents(bool state);
}

public sealed class UserSystemInputEventHandler(PageManager pageManager, PopupManager popupManager)
    : IBackButtonEventHandler, Engine.Injection.IStartable, IDisposable
{
    private readonly Stack<ClickHandler> _clickHandlers = new();

    public bool IsActive { get; private set; } = true;

    public void Initialize() => InputQueue.Current.KeyPressed += OnKeyPressed;

    public void Dispose() => InputQueue.Current.KeyPressed -= OnKeyPressed;

    public void AddButton(SceneObject owner, Action? callback, bool persistent = false)
    {
        if (!ReferenceEquals(FindTopHandler()?.Owner, owner)) _clickHandlers.Push(new ClickHandler(owner, callback, persistent));
    }

    public void RemoveButton(SceneObject owner)
    {
        if (FindTopHandler() is { } top && ReferenceEquals(top.Owner, owner)) _clickHandlers.Pop();
    }

    public void ProcessEvents(bool state) => IsActive = state;

    private void OnKeyPressed(KeyDown key)
    {
        if (key is { Key: SDL_Keycode.SDLK_RETURN or SDL_Keycode.SDLK_KP_ENTER, IsRepeat: false }) popupManager.PressOnlyAnswer();
        if (key is not { Key: SDL_Keycode.SDLK_ESCAPE, IsRepeat: false } || pageManager.IsChangingPage || !IsActive) return;

        if (popupManager.GoBack()) return;
        if (FindTopHandler() is not { } handler)
        {
            GameWindow.Current?.Minimize();
            return;
        }

        if (!handler.IsPersistent) _clickHandlers.Pop();
        handler.Callback?.Invoke();
    }

    /// <summary>Views that are gone or hidden lose their place here.</summary>
    private ClickHandler? FindTopHandler()
    {
        while (_clickHandlers.TryPeek(out var top))
        {
            if (top.Owner is { IsDestroyed: false, IsActiveInHierarchy: true }) return top;
            _clickHandlers.Pop();
        }

        return null;
    }

    private sealed record ClickHandler(SceneObject Owner, Action? Callback, bool IsPersistent);
}
