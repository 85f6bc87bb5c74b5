using System.Globalization;

namespace Engine.UI;

/// <summary>Where a caret goes when it moves by letters or by words; it never stops inside an emoji.</summary>
internal static class TextSteps
{
    /// <summary>The longest letter, an emoji of a whole family, fits into this many characters.</summary>
    private const int LOOK_BACK = 48;

    public static int Next(string text, int index) => index >= text.Length ? text.Length : index + LineBreaker.LetterLength(text, index);

    public static int Previous(string text, int index)
    {
        if (index <= 0) return 0;

        var start = index - 1;
        while (start > 0 && index - start < LOOK_BACK && text[start] >= 0x80) start--;
        while (true)
        {
            var next = Next(text, start);
            if (next >= index) return start;
            start = next;
        }
    }

    public static int Count(string text)
    {
        var count = 0;
        for (var i = 0; i < text.Length; i = Next(text, i)) count++;
        return count;
    }

    /// <summary>Where so many letters end.</summary>
    public static int Skip(string text, int letters)
    {
        var index = 0;
        for (; letters > 0 && index < text.Length; letters--) index = Next(text, index);
        return index;
    }

    /// <summary>The nearest place between two letters, not after the given one.</summary>
    public static int Align(string text, int index)
    {
        index = Math.Clamp(index, 0, text.Length);
        if (index == 0 || index == text.Length) return index;

        var before = Previous(text, index);
        return Next(text, before) == index ? index : before;
    }

    public static int NextWord(string text, int index)
    {
        while (index < text.Length && !IsWordPart(text[index])) index++;
        while (index < text.Length && IsWordPart(text[index])) index++;
        return Align(text, index);
    }

    public static int PreviousWord(string text, int index)
    {
        while (index > 0 && !IsWordPart(text[index - 1])) index--;
        while (index > 0 && IsWordPart(text[index - 1])) index--;
        return Align(text, index);
    }

    public static (int Start, int End) WordAt(string text, int index)
    {
        var (start, end) = (index, index);
        while (start > 0 && IsWordPart(text[start - 1])) start--;
        while (end < text.Length && IsWordPart(text[end])) end++;
        return start == end && index < text.Length ? (index, Next(text, index)) : (start, end);
    }

    /// <summary>A private letter stands for a whole tag, such as a mention; marks belong to the letter before them.</summary>
    private static bool IsWordPart(char letter) =>
        char.IsLetterOrDigit(letter) || char.IsSurrogate(letter) || letter is '_' or '\'' || char.GetUnicodeCategory(letter)
            is UnicodeCategory.PrivateUse or UnicodeCategory.NonSpacingMark or UnicodeCategory.SpacingCombiningMark;
}
