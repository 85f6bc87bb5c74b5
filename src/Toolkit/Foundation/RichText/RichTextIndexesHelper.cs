namespace Extensions;

/// <summary>Finds where a label wraps its text.</summary>
public static class RichTextIndexesHelper
{
    /// <summary>The letters before which a new line begins that no line feed of the text made.</summary>
    public static List<int> GetExpectedNewLineIndexes(this Label label)
    {
        var (letters, lines) = (label.Letters, label.Lines);
        var wraps = new List<int>();
        for (var i = 0; i < lines.Count - 1; i++)
        {
            var last = lines[i].LastLetter;
            if (last >= lines[i].FirstLetter && last + 1 < letters.Count && label.Text[letters[last].SourceIndex] != '\n')
                wraps.Add(last + 1);
        }

        return wraps;
    }

    /// <summary>Turns places among the letters into places in the text as it was set, where tags and emoji take more room.</summary>
    public static List<int> ConvertCharacterInfoToStringIndexes(this Label label, IEnumerable<int> characterIndexes)
    {
        var letters = label.Letters;
        return [.. characterIndexes.Where(index => index < letters.Count).Select(index => letters[index].SourceIndex)];
    }
}
