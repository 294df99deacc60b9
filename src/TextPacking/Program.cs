namespace Lumora.TextPacking;

/// <summary>The build runs this for the game's accessors, and for the tables of every program that ships the content.</summary>
internal static class Program
{
    private static int Main(string[] args)
    {
        try
        {
            switch (args)
            {
                case ["accessors", var keys, var file]:
                    File.WriteAllText(file, Accessors.Write(KeyList.Parse(File.ReadLines(keys))));
                    return 0;
                case ["tables", var keys, var texts, var folder]:
                    TextTables.Read(texts).Write(KeyList.Parse(File.ReadLines(keys)), folder);
                    return 0;
                default:
                    Console.Error.WriteLine("TextPacking accessors KEYS FILE\nTextPacking tables KEYS TEXTS FOLDER");
                    return 1;
            }
        }
        catch (InvalidDataException e)
        {
            // The build shows lines of this form as errors of its own.
            foreach (var fault in e.Message.Split('\n'))
                Console.Error.WriteLine($"Texts : error TEXTS : {fault}");
            return 1;
        }
    }
}
