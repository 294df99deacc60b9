namespace Engine;

// Several files that change as one. All are written beside the old ones, then a list of their names, and only then are
// they put in place: a killed program leaves no list and the old files, or the list, which the next run works off.
public static partial class DataFolder
{
    private const string ListOfFinished = "together" + Unfinished;

    private sealed class Together
    {
        /// <summary>By name, from <see cref="WriteTogether"/> to the end of the frame.</summary>
        public Dictionary<string, byte[]>? Files;

        public Together()
        {
            if (Path is null)
                return;
            try
            {
                if (File.Exists(FullPath(ListOfFinished)))
                    PutInPlace(File.ReadAllLines(FullPath(ListOfFinished)).Where(static name => IsName(name) && File.Exists(FullPath(name) + Unfinished)));
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException)
            {
                Log.Exception(e, nameof(DataFolder));
            }
        }
    }

    private static Dictionary<string, byte[]>? Held => Game.Current.Part<Together>().Files;

    /// <summary>
    /// For a step that changes several records, such as taking tokens and paying for them. What is written from here to
    /// the end of the frame reaches the folder then, all of it or none; a failure is logged.
    /// </summary>
    public static void WriteTogether()
    {
        if (Path is not null)
            Game.Current.Part<Together>().Files ??= [];
    }

    private static void WriteHeld()
    {
        if (Held is not { } files)
            return;
        Game.Current.Part<Together>().Files = null;
        try
        {
            foreach (var (name, data) in files)
                WriteBeside(FullPath(name), data);
            if (files.Count > 1)
                File.WriteAllLines(FullPath(ListOfFinished), files.Keys);
            PutInPlace(files.Keys);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Exception(e, nameof(DataFolder));
            foreach (var file in files.Keys.Select(static name => FullPath(name) + Unfinished).Prepend(FullPath(ListOfFinished)).Where(File.Exists))
                File.Delete(file);
        }
    }

    private static void PutInPlace(IEnumerable<string> names)
    {
        foreach (var name in names)
            PutInPlace(FullPath(name));
        File.Delete(FullPath(ListOfFinished));
    }
}
