using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Engine.Windowing;

/// <summary>
/// Mends a fault of Mesa's software renderer, which otherwise ends the program now and then on a busy machine. It frees the lock of a drawn
/// picture as soon as its last worker has counted itself out, though that worker has yet to unlock it: it then writes into memory that is
/// free or somebody else's. So the driver's calls that destroy a lock are led to <see cref="WaitForHolder"/>. Nothing is lost by that, since
/// on Linux a lock holds nothing that has to be freed.
/// </summary>
internal static unsafe partial class DriverLocks
{
    private const int READ_AND_WRITE = 1 | 2;

    /// <summary>Call it once the driver is loaded.</summary>
    /// <returns>How many places of the driver were changed; 0 where it isn't there, or is built in another way.</returns>
    public static int WaitForWorkers()
    {
        if (!OperatingSystem.IsLinux() || RuntimeInformation.ProcessArchitecture is not (Architecture.X64 or Architecture.Arm64)
            || !NativeLibrary.TryLoad("libc.so.6", out _))
        {
            return 0;
        }

        var wait = (nint)(delegate* unmanaged[Cdecl]<nint, int>)&WaitForHolder;
        var changed = 0;
        for (var library = (Library*)NativeLibrary.GetMainProgramHandle(); library is not null; library = library->Next)
        {
            var name = Marshal.PtrToStringUTF8((nint)library->Name) ?? "";
            if (!name.Contains("_dri.so") && !name.Contains("libgallium")) continue;

            foreach (var place in new Imports(*library).Find("pthread_mutex_destroy"u8))
            {
                // Some systems lock the table once it is filled in.
                if (Protect(place & -Environment.SystemPageSize, Environment.SystemPageSize, READ_AND_WRITE) != 0) continue;

                Volatile.Write(ref *(nint*)place, wait);
                changed++;
            }
        }

        return changed;
    }

    /// <summary>Lets go of the lock again: if the driver ever destroyed one twice, it would wait for itself.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static int WaitForHolder(nint mutex)
    {
        Lock(mutex);
        return Unlock(mutex);
    }

    [LibraryImport("libc", EntryPoint = "pthread_mutex_lock")]
    private static partial int Lock(nint mutex);

    [LibraryImport("libc", EntryPoint = "pthread_mutex_unlock")]
    private static partial int Unlock(nint mutex);

    [LibraryImport("libc", EntryPoint = "mprotect")]
    private static partial int Protect(nint page, nint size, int rights);

    /// <summary>The places where a loaded library keeps the addresses of what it uses from others.</summary>
    private readonly struct Imports
    {
        private const int SYMBOL_BYTES = 24;

        private readonly nint _start;
        private readonly byte* _names, _symbols;
        private readonly Import* _functions, _data;
        private readonly int _functionCount, _dataCount;

        public Imports(in Library library)
        {
            _start = library.Start;
            for (var entry = library.Entries; entry->Kind != EntryKind.End; entry++)
            {
                switch (entry->Kind)
                {
                    case EntryKind.Names:
                        _names = (byte*)entry->Value;
                        break;
                    case EntryKind.Symbols:
                        _symbols = (byte*)entry->Value;
                        break;
                    case EntryKind.Functions:
                        _functions = (Import*)entry->Value;
                        break;
                    case EntryKind.FunctionBytes:
                        _functionCount = (int)entry->Value / sizeof(Import);
                        break;
                    case EntryKind.Data:
                        _data = (Import*)entry->Value;
                        break;
                    case EntryKind.DataBytes:
                        _dataCount = (int)entry->Value / sizeof(Import);
                        break;
                }
            }
        }

        public List<nint> Find(ReadOnlySpan<byte> symbol)
        {
            List<nint> places = [];
            AddTo(places, new(_functions, _functionCount), symbol);
            AddTo(places, new(_data, _dataCount), symbol);
            return places;
        }

        private void AddTo(List<nint> places, ReadOnlySpan<Import> imports, ReadOnlySpan<byte> symbol)
        {
            foreach (var import in imports)
            {
                if (import.Symbol == 0) continue;

                var name = _names + *(uint*)(_symbols + (long)import.Symbol * SYMBOL_BYTES);
                if (MemoryMarshal.CreateReadOnlySpanFromNullTerminated(name).SequenceEqual(symbol)) places.Add(_start + import.Place);
            }
        }
    }

    /// <summary>The public beginning of link_map.</summary>
    [StructLayout(LayoutKind.Sequential)]
    private struct Library
    {
        public nint Start;
        public byte* Name;
        public Entry* Entries;
        public Library* Next;
    }

    /// <summary>Elf64_Dyn.</summary>
    [StructLayout(LayoutKind.Sequential)]
    private struct Entry
    {
        public EntryKind Kind;
        public nint Value;
    }

    private enum EntryKind : long
    {
        End = 0,
        FunctionBytes = 2,
        Names = 5,
        Symbols = 6,
        Data = 7,
        DataBytes = 8,
        Functions = 23
    }

    /// <summary>Elf64_Rela.</summary>
    [StructLayout(LayoutKind.Sequential)]
    private struct Import
    {
        public nint Place;
        public uint Type;
        public uint Symbol;
        public nint Summand;
    }
}
