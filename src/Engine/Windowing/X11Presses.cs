using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;

namespace Engine.Windowing;

/// <summary>
/// X11 tells each press twice: as one of the mouse, and as one of the pointer that all mice move. Window managers hold the second one
/// back for a moment, so that a quick click would count double. Only the pointer's presses are let through.
/// </summary>
internal static unsafe class X11Presses
{
    private const int GENERIC_EVENT = 35;
    private const int BUTTON_PRESS = 4;
    private const int BUTTON_RELEASE = 5;

    /// <summary>Higher ones are steps of the wheel, which SDL reads from the mouse itself.</summary>
    private const int LAST_BUTTON = 3;

    public static void CountOnce() => SDL3.SDL_SetX11EventHook(&IsWanted, 0);

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static SDLBool IsWanted(nint userData, nint xEvent)
    {
        var next = (XGenericEvent*)xEvent;
        if (next->Type != GENERIC_EVENT || next->Kind is not (BUTTON_PRESS or BUTTON_RELEASE) || next->Data is null) return true;

        var isFromMouse = next->Data->Device == next->Data->Source;
        return !isFromMouse || next->Data->Button > LAST_BUTTON;
    }

    /// <summary>XGenericEventCookie of Xlib.</summary>
    [StructLayout(LayoutKind.Sequential)]
    private struct XGenericEvent
    {
        public int Type;
        public nuint Serial;
        public int IsSent;
        public nint Display;
        public int Extension;
        public int Kind;
        public uint Cookie;
        public XDeviceEvent* Data;
    }

    /// <summary>The beginning of XIDeviceEvent.</summary>
    [StructLayout(LayoutKind.Sequential)]
    private struct XDeviceEvent
    {
        public int Type;
        public nuint Serial;
        public int IsSent;
        public nint Display;
        public int Extension;
        public int Kind;
        public nuint Time;
        public int Device;
        public int Source;
        public int Button;
    }
}
