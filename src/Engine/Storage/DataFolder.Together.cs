using System.Text;

namespace Engine;

// Several files that change as one. All are written beside the old ones, then a list of their names, and only then are
// they put in place: a killed program leaves no list and the old files, or the list, which the next run works off.
public static partial class DataFolder
{
    private const string ListOfFinished = "together" + Unfinished;

    private sealed class Together
    {
        /// <summary>By name, from <see cref="WriteTogether"/> to the end of the frame.</summary>
        public Dictionary<string, Func<byte[]>>? Files;
        public bool IsPlacedInTheFrame;
        public (Task Work, string[] Files)? Placing;

        public Together()
        {
            if (Path is null)
                return;
            try
            {
                var list = FullPath(ListOfFinished);
                if (!File.Exists(list))
                    return;
                foreach (var file in File.ReadAllLines(list).Where(IsName).Select(FullPath).Where(static file => File.Exists(file + Unfinished)))
                    PutInPlace(file);
                File.Delete(list);
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException)
            {
                Log.Exception(e, nameof(DataFolder));
            }
        }
    }

    private static Dictionary<string, Func<byte[]>>? Held => Game.Current.Part<Together>().Files;

    /// <summary>
    /// For a step that changes several records, such as taking tokens and paying for them. What is written from here to
    /// the end of the frame reaches the folder then, all of it or none; a failure is logged.
    /// </summary>
    public static void WriteTogether()
    {
        WriteBehind();
        if (Path is not null)
            Game.Current.Part<Together>().IsPlacedInTheFrame = true;
    }

    /// <summary>
    /// The same for steps that come several times a second. They are as safe from a kill when the frame ends, but another
    /// thread puts the files in place, which can wait long for the disk.
    /// </summary>
    public static void WriteBehind()
    {
        if (Path is not null)
            Game.Current.Part<Together>().Files ??= [];
    }

    /// <summary>Replaces the files now, and as one. When it throws all are as they were, and a kill leaves all old or all new.</summary>
    public static void Replace(IReadOnlyDictionary<string, byte[]> files)
    {
        foreach (var name in files.Keys)
            Check(name);
        if (Path is null)
        {
            foreach (var (name, data) in files)
                InMemory[name] = data;
            return;
        }

        // What this frame holds back is older, and must not land on top.
        WriteHeld();
        FinishPlacing();
        var paths = files.Keys.Select(FullPath).ToArray();
        try
        {
            WriteAllBeside(files);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            RemoveUnfinished(paths);
            throw;
        }

        try
        {
            Array.ForEach(paths, PutInPlace);
            File.Delete(FullPath(ListOfFinished));
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            // Some are in place, so there is no way back: the list stays for the next run.
            Log.Exception(e, nameof(DataFolder));
        }
    }

    private static void WriteAllBeside(IReadOnlyDictionary<string, byte[]> files)
    {
        foreach (var (name, data) in files)
            WriteBeside(FullPath(name), data);
        WriteNew(FullPath(ListOfFinished), Encoding.UTF8.GetBytes(string.Join('\n', files.Keys) + '\n'));
    }

    private static void WriteHeld()
    {
        var together = Game.Current.Part<Together>();
        if (together.Placing is { Work.IsCompleted: true } || together.Files is { Count: > 0 })
            FinishPlacing();
        var (held, isNow) = (together.Files, together.IsPlacedInTheFrame);
        (together.Files, together.IsPlacedInTheFrame) = (null, false);
        if (held is not { Count: > 0 } || BytesOf(held) is not { Count: > 0 } files || WriteWithList(files) is not { } placing)
            return;
        together.Placing = placing;
        if (!isNow)
        {
            placing.Work.Start(TaskScheduler.Default);
            return;
        }
        placing.Work.RunSynchronously(TaskScheduler.Default);
        FinishPlacing();
    }

    /// <summary>Without those that fail: the others do not wait for them.</summary>
    private static Dictionary<string, byte[]> BytesOf(Dictionary<string, Func<byte[]>> held)
    {
        var files = new Dictionary<string, byte[]>(held.Count);
        foreach (var (name, data) in held)
            try
            {
                files[name] = data();
            }
            catch (Exception e)
            {
                Log.Exception(e, name);
            }
        return files;
    }

    /// <summary>With the work that is left, not yet begun.</summary>
    private static (Task Work, string[] Files)? WriteWithList(Dictionary<string, byte[]> held)
    {
        var (files, list, written) = (held.Keys.Select(FullPath).ToArray(), FullPath(ListOfFinished), Game.Current.Part<Written>());
        try
        {
            WriteAllBeside(held);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            GiveUp(files, e);
            return null;
        }
        return (new Task(() =>
        {
            foreach (var file in files)
                written.Replace(file);
            File.Delete(list);
        }), files);
    }

    /// <summary>Before anything looks at the folder or changes it.</summary>
    private static void FinishPlacing()
    {
        var together = Game.Current.Part<Together>();
        if (together.Placing is not var (work, files))
            return;
        together.Placing = null;
        try
        {
            work.GetAwaiter().GetResult();
            Game.Current.Part<Written>().Files.UnionWith(files);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            GiveUp(files, e);
        }
    }

    private static void GiveUp(string[] files, Exception reason)
    {
        Log.Exception(reason, nameof(DataFolder));
        RemoveUnfinished(files);
    }

    private static void RemoveUnfinished(string[] files)
    {
        foreach (var file in files.Select(static file => file + Unfinished).Prepend(FullPath(ListOfFinished)).Where(File.Exists))
            File.Delete(file);
    }
}
