/*
 * Writes warnings and errors alike to standard error, with no mark of their level.
 */
namespace Ravura;

internal static class Log
{
    public static void Warning(string text) => Console.Error.WriteLine(text);
    public static void Error(string text) => Console.Error.WriteLine(text);
}
