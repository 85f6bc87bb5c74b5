using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;

namespace Engine.Windowing;

/// <summary>
/// X11 tells each press twice: as one of the mouse, and as one of the pointer that all mice move. Window managers hold the second one
/// back for a moment, so that a quick click would count double. Only the pointer's presses are let through, and those of pens, which SDL
/// reads from the pen itself.
/// </summary>
internal static unsafe partial class X11Presses
{
    private const int GENERIC_EVENT = 35;
    private const int BUTTON_PRESS = 4;
    private const int BUTTON_RELEASE = 5;
    private const int HIERARCHY_CHANGED = 11;

    /// <summary>Higher ones are steps of the wheel, which SDL reads from the mouse itself.</summary>
    private const int LAST_BUTTON = 3;

    /// <summary>Marks the mouse's press that X11 makes out of a touch. Touch screens can measure how hard they are pressed, as pens do.</summary>
    private const int EMULATED = 1 << 16;

    private const int ALL_DEVICES = 0;
    private const int VALUATOR = 2;

    /// <summary>Null once a device has come or gone, until the next press.</summary>
    private static HashSet<int>? s_pens;

    public static void CountOnce() => SDL3.SDL_SetX11EventHook(&IsWanted, 0);

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static SDLBool IsWanted(nint userData, nint xEvent)
    {
        var next = (XGenericEvent*)xEvent;
        if (next->Type == GENERIC_EVENT && next->Kind == HIERARCHY_CHANGED) s_pens = null;
        if (next->Type != GENERIC_EVENT || next->Kind is not (BUTTON_PRESS or BUTTON_RELEASE) || next->Data is null) return true;

        var isFromPen = (next->Data->Flags & EMULATED) == 0 && IsPen(next->Display, next->Data->Source);
        var isFromMouse = next->Data->Device == next->Data->Source && !isFromPen;
        return !isFromMouse || next->Data->Button > LAST_BUTTON;
    }

    private static bool IsPen(nint display, int device) => (s_pens ??= FindPens(display)).Contains(device);

    /// <summary>SDL, too, takes for a pen what measures how hard it is pressed.</summary>
    private static HashSet<int> FindPens(nint display)
    {
        var pens = new HashSet<int>();
        var pressure = XInternAtom(display, "Abs Pressure", onlyIfExists: 0);
        var devices = XIQueryDevice(display, ALL_DEVICES, out var count);
        if (devices is null) return pens;

        for (var device = devices; device < devices + count; device++)
        {
            for (var i = 0; i < device->PartCount; i++)
            {
                var part = device->Parts[i];
                if (part->Type == VALUATOR && part->Label == pressure) pens.Add(device->Id);
            }
        }

        XIFreeDeviceInfo(devices);
        return pens;
    }

    [LibraryImport("libX11.so.6", StringMarshalling = StringMarshalling.Utf8)]
    private static partial nuint XInternAtom(nint display, string name, int onlyIfExists);

    [LibraryImport("libXi.so.6")]
    private static partial XDevice* XIQueryDevice(nint display, int device, out int count);

    [LibraryImport("libXi.so.6")]
    private static partial void XIFreeDeviceInfo(XDevice* devices);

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
        public nuint Root;
        public nuint Window;
        public nuint Child;
        public double RootX;
        public double RootY;
        public double X;
        public double Y;
        public int Flags;
    }

    /// <summary>XIDeviceInfo.</summary>
    [StructLayout(LayoutKind.Sequential)]
    private struct XDevice
    {
        public int Id;
        public nint Name;
        public int Use;
        public int Attachment;
        public int IsEnabled;
        public int PartCount;
        public XDevicePart** Parts;
    }

    /// <summary>The beginning of XIValuatorClassInfo. Other parts have only the type and the source.</summary>
    [StructLayout(LayoutKind.Sequential)]
    private struct XDevicePart
    {
        public int Type;
        public int Source;
        public int Number;
        public nuint Label;
    }
}
