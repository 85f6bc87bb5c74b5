/*
 * Tells whether a Wayland window is shown nowhere, by talking to the compositor through
 * libwayland-client on the connection that SDL has opened. Of takes display and surface from SDL,
 * and the constructor asks for the registry; the rest happens in callbacks. OnGlobal binds what is
 * announced, PlacePixel then puts a subsurface below the window, and its enter and leave events
 * keep the count that IsHidden reads. The callbacks run only when the connection's events are
 * dispatched, which nothing here does itself; until then IsHidden answers false.
 */
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;

namespace Engine.Windowing;

/// <summary>
/// Finds out whether a Wayland desktop shows a window nowhere, as when it is minimised. Most call only such a window "suspended". GNOME
/// also calls one so that is merely covered, and Weston none; but there a minimised window is on no display any more. SDL keeps that to
/// itself. So a transparent pixel lies below the window and is told which displays it enters and leaves.
/// </summary>
internal sealed unsafe partial class WaylandHiding : IDisposable
{
    private const string LIBRARY = "libwayland-client.so.0";

    /// <summary>Desktops that offer it suspend only what they don't show. Some of them also take covered windows off their displays.</summary>
    private const string LAYER_SHELL = "zwlr_layer_shell_v1";

    private const int PIXEL_BYTES = 4;

    /// <summary>
    /// The library calls listeners by position, so the functions stand in the protocol's order:
    /// global, then global_remove. It keeps the pointer and no copy, so the table must outlive each
    /// proxy that uses it.
    /// </summary>
    private static readonly nint* REGISTRY_EVENTS = Listener(
        (nint)(delegate* unmanaged[Cdecl]<nint, nint, uint, nint, uint, void>)&OnGlobal,
        (nint)(delegate* unmanaged[Cdecl]<nint, nint, uint, void>)&OnGlobalRemoved);

    private static readonly nint* SURFACE_EVENTS = Listener(
        (nint)(delegate* unmanaged[Cdecl]<nint, nint, nint, void>)&OnEntered,
        (nint)(delegate* unmanaged[Cdecl]<nint, nint, nint, void>)&OnLeft);

    private readonly nint _window;
    private readonly nint _registry;
    /// <summary>
    /// Travels through the C library as the listeners' user data, and keeps this object from being
    /// collected until Dispose.
    /// </summary>
    private readonly GCHandle _self;

    private nint _compositor, _subcompositor, _memory, _pixel, _place, _buffer;
    private bool _suspendsOnlyHidden;
    /// <summary>
    /// Tells a count of 0 before the first enter event, when nothing is known yet, from one after
    /// the last leave.
    /// </summary>
    private bool _hasEntered;
    private int _displays;

    private WaylandHiding(nint display, nint window)
    {
        _window = window;
        _self = GCHandle.Alloc(this);
        _registry = Create("wl_registry", display, request: 1, 0);
        _ = wl_proxy_add_listener(_registry, REGISTRY_EVENTS, GCHandle.ToIntPtr(_self));
    }

    /// <summary>Null where the window isn't one of Wayland's.</summary>
    public static WaylandHiding? Of(SDL_Window* window)
    {
        var properties = SDL3.SDL_GetWindowProperties(window);
        var display = SDL3.SDL_GetPointerProperty(properties, SDL3.SDL_PROP_WINDOW_WAYLAND_DISPLAY_POINTER, 0);
        var surface = SDL3.SDL_GetPointerProperty(properties, SDL3.SDL_PROP_WINDOW_WAYLAND_SURFACE_POINTER, 0);
        return display == 0 || surface == 0 ? null : new WaylandHiding(display, surface);
    }

    /// <summary>
    /// By the count: entering two displays and leaving one gives 1, still shown; leaving the other
    /// gives 0, hidden.
    /// </summary>
    public bool IsHidden(bool isSuspended) => _suspendsOnlyHidden ? isSuspended : _hasEntered && _displays <= 0;

    public void Dispose()
    {
        // Request 0 is "destroy" for all three and tells the compositor. The subsurface goes
        // before its surface, and whatever was never made is still 0 and skipped.
        foreach (var made in new[] { _place, _pixel, _buffer })
        {
            if (made != 0) wl_proxy_marshal_array(made, 0, null);
        }

        // This frees the client's side, which the requests above leave alone. It comes before the
        // handle is freed, because the listeners still carry that handle.
        foreach (var proxy in new[] { _place, _pixel, _buffer, _memory, _subcompositor, _compositor, _registry })
        {
            if (proxy != 0) wl_proxy_destroy(proxy);
        }

        _self.Free();
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void OnGlobal(nint self, nint registry, uint name, nint type, uint version)
    {
        var hiding = From(self);
        switch (Marshal.PtrToStringUTF8(type))
        {
            case "wl_compositor":
                hiding._compositor = hiding.Bind("wl_compositor", name);
                break;
            case "wl_subcompositor":
                hiding._subcompositor = hiding.Bind("wl_subcompositor", name);
                break;
            case "wl_shm":
                hiding._memory = hiding.Bind("wl_shm", name);
                break;
            case LAYER_SHELL:
                hiding._suspendsOnlyHidden = true;
                return;
            default:
                return;
        }

        // Globals come one at a time in no promised order, so whichever of the three is bound last
        // places the pixel.
        if (hiding._compositor != 0 && hiding._subcompositor != 0 && hiding._memory != 0) hiding.PlacePixel();
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void OnGlobalRemoved(nint self, nint registry, uint name) { }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void OnEntered(nint self, nint surface, nint display)
    {
        From(self)._displays++;
        From(self)._hasEntered = true;
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void OnLeft(nint self, nint surface, nint display) => From(self)._displays--;

    private static WaylandHiding From(nint self) => (WaylandHiding)GCHandle.FromIntPtr(self).Target!;

    /// <summary>It is shown with the window's next picture.</summary>
    private void PlacePixel()
    {
        var file = memfd_create("pixel", 0);
        // Without the pixel no display is ever entered, so the count never reports the window as
        // hidden.
        if (file < 0) return;

        // Growing the file fills it with zeros: one transparent pixel in format 0, ARGB8888.
        _ = ftruncate(file, PIXEL_BYTES);
        var pool = Create("wl_shm_pool", _memory, request: 0, 0, file, PIXEL_BYTES);
        // The library duplicates the descriptor when it takes up the request, so ours can go at
        // once. Likewise the buffer keeps the pool's memory after the pool is destroyed.
        _ = close(file);
        _buffer = Create("wl_buffer", pool, request: 0, 0, 0, 1, 1, PIXEL_BYTES, 0);
        wl_proxy_marshal_array(pool, 1, null); // destroy
        wl_proxy_destroy(pool);

        _pixel = Create("wl_surface", _compositor, request: 0, 0);
        _ = wl_proxy_add_listener(_pixel, SURFACE_EVENTS, GCHandle.ToIntPtr(_self));
        _place = Create("wl_subsurface", _subcompositor, request: 1, 0, _pixel, _window);
        // A new subsurface lies on top of its parent, so it has to be moved down.
        Send(_place, request: 3, _window);       // place below
        Send(_pixel, request: 1, _buffer, 0, 0); // attach
        Send(_pixel, request: 6);                // commit
    }

    /// <summary>
    /// The registry's bind names no type of its own, so type name and version go ahead of the new
    /// object's 0. Version 1 suffices for the requests used here.
    /// </summary>
    private nint Bind(string type, uint name) => Create(type, _registry, request: 0, (nint)name, *(nint*)TypeOf(type), 1, 0);

    /// <summary>Among the arguments, 0 stands for the new object.</summary>
    private static nint Create(string type, nint maker, uint request, params ReadOnlySpan<nint> arguments)
    {
        // A wl_argument is a union as wide as a pointer, so nint holds numbers, proxies and
        // strings alike.
        fixed (nint* first = arguments) return wl_proxy_marshal_array_constructor_versioned(maker, request, first, TypeOf(type), 1);
    }

    private static void Send(nint proxy, uint request, params ReadOnlySpan<nint> arguments)
    {
        fixed (nint* first = arguments) wl_proxy_marshal_array(proxy, request, first);
    }

    /// <summary>Its first field is the type's name.</summary>
    private static nint TypeOf(string type) => NativeLibrary.GetExport(NativeLibrary.Load(LIBRARY), $"{type}_interface");

    private static nint* Listener(nint first, nint second)
    {
        // Native memory, since the garbage collector could move or free a managed array while the
        // library still points to it.
        var listener = (nint*)NativeMemory.Alloc(2, (nuint)sizeof(nint));
        (listener[0], listener[1]) = (first, second);
        return listener;
    }

    [LibraryImport(LIBRARY)]
    private static partial nint wl_proxy_marshal_array_constructor_versioned(nint proxy, uint request, nint* arguments, nint type, uint version);

    [LibraryImport(LIBRARY)]
    private static partial void wl_proxy_marshal_array(nint proxy, uint request, nint* arguments);

    [LibraryImport(LIBRARY)]
    private static partial int wl_proxy_add_listener(nint proxy, nint* listener, nint data);

    [LibraryImport(LIBRARY)]
    private static partial void wl_proxy_destroy(nint proxy);

    [LibraryImport("libc", StringMarshalling = StringMarshalling.Utf8)]
    private static partial int memfd_create(string name, uint flags);

    [LibraryImport("libc")]
    private static partial int ftruncate(int file, nint length);

    [LibraryImport("libc")]
    private static partial int close(int file);
}
