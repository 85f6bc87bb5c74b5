using System.Text;

namespace Engine.UI;

/// <summary>Finds emoji in a text. One emoji can be many characters long.</summary>
public static class Emoji
{
    /// <summary>Has the sign before it drawn as a picture.</summary>
    internal const char VARIATION = '\uFE0F';

    /// <summary>Turns the digit before it into a key.</summary>
    internal const char KEYCAP = '\u20E3';

    /// <summary>Characters of the emoji that begins here; 0 when there is none.</summary>
    public static int LengthAt(string text, int index)
    {
        if (index < 0 || index >= text.Length
            || Rune.DecodeFromUtf16(text.AsSpan(index), out var rune, out _) != System.Buffers.OperationStatus.Done) return 0;

        var length = LineBreaker.LetterLength(text, index);
        var isEmoji = rune.Value is >= 0x1F000 and <= 0x1FAFF || text.AsSpan(index, length).IndexOfAny(VARIATION, KEYCAP) > 0
            || IsAlwaysPicture(rune.Value);
        return isEmoji ? length : 0;
    }

    /// <summary>Older signs that are drawn as pictures without being asked to.</summary>
    private static bool IsAlwaysPicture(int rune) =>
        rune is 0x231A or 0x231B or 0x23E9 or 0x23EA or 0x23EB or 0x23EC or 0x23F0 or 0x23F3 or 0x25FD or 0x25FE or 0x2614 or 0x2615
            or >= 0x2648 and <= 0x2653 or 0x267F or 0x2693 or 0x26A1 or 0x26AA or 0x26AB or 0x26BD or 0x26BE or 0x26C4 or 0x26C5 or 0x26CE or 0x26D4
            or 0x26EA or 0x26F2 or 0x26F3 or 0x26F5 or 0x26FA or 0x26FD or 0x2705 or 0x270A or 0x270B or 0x2728 or 0x274C or 0x274E
            or >= 0x2753 and <= 0x2755 or 0x2757 or >= 0x2795 and <= 0x2797 or 0x27B0 or 0x27BF or 0x2B1B or 0x2B1C or 0x2B50 or 0x2B55;
}
