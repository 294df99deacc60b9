using System.IO.Compression;
using System.Text;

namespace Engine;

// Several files that change as one. All are written beside the old ones, then a list of their names, and only then are
// they put in place: a killed program leaves no list and the old files, or the list, which the next run works off.
// What the disk refuses waits in memory, and all that is written meanwhile joins it: the folder always holds one moment.
// While it is only a file in use that holds the others up, what waits is also kept in one of its own for the next run.
public static partial class DataFolder
{
    private const string ListOfFinished = "together" + Unfinished;
    private const string Kept = "waiting" + Unfinished, NextKept = "waiting.next" + Unfinished;

    /// <summary>Seconds. A full disk must not cost a try in every frame.</summary>
    private const double PauseAfterARefusal = 5;

    private sealed class Together
    {
        /// <summary>By name, from <see cref="WriteTogether"/> to the end of the frame. While something waits, in every frame.</summary>
        public Dictionary<string, Func<byte[]>>? Files;
        public bool IsPlacedInTheFrame;
        /// <summary>Each as it was when its frame ended: later it may be half way through a step.</summary>
        public readonly Dictionary<string, byte[]> Waiting = [];
        /// <summary>What waits has changed in this frame.</summary>
        public bool HasNews;
        /// <summary>There is a file of what waits, perhaps an older one. The next list of finished files empties it.</summary>
        public bool IsKept;
        public (Task Work, string[] Files)? Placing;
        /// <summary>By the game's running time. None while the disk takes everything.</summary>
        public double? RefusedSince;
        private double _nextTry;
        private bool _isTakenUp;

        public Together() => TakeUp();

        /// <summary>
        /// Goes on with what an earlier run has left: first its list, then what waited. Both are read before anything changes.
        /// </summary>
        /// <returns>False while another program keeps one of them from being read. Until then nothing is written.</returns>
        public bool TakeUp()
        {
            if (_isTakenUp || Path is null)
                return true;
            if (!IsTimeToTry)
                return false;
            var (list, kept) = (FullPath(ListOfFinished), FullPath(Kept));
            try
            {
                var listed = File.Exists(list) ? File.ReadAllLines(list).Where(IsName).ToArray() : null;
                IsKept = File.Exists(kept);
                // A list that is to empty it holds all that is in it, and perhaps later states.
                var isOutdated = listed?.Contains(Kept) == true && File.Exists(kept + Unfinished);
                foreach (var (name, data) in IsKept && !isOutdated ? Unpack(File.ReadAllBytes(kept)) : [])
                    Waiting.TryAdd(name, data);
                if (listed is not null)
                    Place(Array.ConvertAll(listed, FullPath)).RunSynchronously(TaskScheduler.Default);
                Accept();
                return _isTakenUp = true;
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException)
            {
                Refuse(e);
                return false;
            }
        }

        public bool IsTimeToTry => RefusedSince is null || Clock.RealTime >= _nextTry;

        /// <summary>A second attempt goes on where the first has ended.</summary>
        public Task Place(string[] files)
        {
            var (list, written) = (FullPath(ListOfFinished), Game.Current.Part<Written>());
            var work = new Task(() =>
            {
                foreach (var file in files.Where(static file => File.Exists(file + Unfinished)))
                    written.Replace(file);
                // It may have vanished with the folder.
                if (File.Exists(list))
                    File.Delete(list);
            });
            Placing = (work, files);
            return work;
        }

        /// <summary>A run that ends before the file is free loses nothing.</summary>
        public void Keep()
        {
            if (!_isTakenUp)
                return;
            try
            {
                WriteNew(FullPath(NextKept), Pack(Waiting));
                File.Move(FullPath(NextKept), FullPath(Kept), overwrite: true);
                // What was to empty it came from an earlier list.
                File.Delete(FullPath(Kept + Unfinished));
                IsKept = true;
                Game.Current.Part<Written>().Files.Add(FullPath(Kept));
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException)
            {
                Drop(FullPath(NextKept));
            }
        }

        public void Refuse(Exception reason)
        {
            if (RefusedSince is null)
                Log.Error($"The data folder cannot be written, and all waits until it can: {reason.Message}");
            RefusedSince ??= Clock.RealTime;
            _nextTry = Clock.RealTime + PauseAfterARefusal;
        }

        public void Accept() => RefusedSince = null;
        public void TryNow() => _nextTry = Clock.RealTime;
    }

    /// <summary>The disk has refused something, and nothing that was written since is in the folder yet.</summary>
    public static bool IsWaiting => Game.Current.Part<Together>() is { Waiting.Count: > 0 } or { Placing.Work.IsFaulted: true };

    /// <summary>Seconds for which the disk has taken nothing.</summary>
    public static double RefusedFor => Game.Current.Part<Together>().RefusedSince is { } since ? Clock.RealTime - since : 0;

    private static Dictionary<string, Func<byte[]>>? Held
    {
        get
        {
            var together = Game.Current.Part<Together>();
            // Nothing may overtake what waits.
            if (together.Files is null && (!FinishPlacing() || together.Waiting.Count > 0))
                together.Files = [];
            return together.Files;
        }
    }

    /// <summary>
    /// For a step that changes several records, such as taking tokens and paying for them. What is written from here to
    /// the end of the frame reaches the folder then, all of it or none.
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

    /// <summary>
    /// For whoever must know that they are on the disk. Replaces the files now, and as one, with all that waits. When it throws
    /// all are as they were, and a kill leaves all old or all new.
    /// </summary>
    public static void Replace(IReadOnlyDictionary<string, byte[]> files)
    {
        foreach (var name in files.Keys)
            Check(name);
        var together = Game.Current.Part<Together>();
        together.TryNow();
        if (!FinishPlacing())
            throw new IOException("Another program uses a file of the data folder.");
        var all = new Dictionary<string, byte[]>(together.Waiting);
        foreach (var (name, data) in files)
            all[name] = data;
        WriteListed(all);

        // What this frame holds back is older, and must not land on top.
        foreach (var name in files.Keys)
            together.Files?.Remove(name);
        together.Waiting.Clear();
        PlaceNow();
    }

    /// <summary>What waits is tried with the end of this frame: the player has made room.</summary>
    public static void TryAgain() => Game.Current.Part<Together>().TryNow();

    private static void WriteHeld()
    {
        var together = Game.Current.Part<Together>();
        if (together.Placing is { Work.IsCompleted: true } || together.Files is { Count: > 0 })
            FinishPlacing();
        var isNow = together.IsPlacedInTheFrame || together.Waiting.Count > 0;
        if (together.Files is { Count: > 0 } held)
        {
            TakeBytes(held, together.Waiting);
            together.HasNews = true;
        }
        (together.Files, together.IsPlacedInTheFrame) = (null, false);
        if (together.Waiting.Count == 0 && !together.HasNews)
            return;
        var isFree = FinishPlacing();
        if (!isFree && together.HasNews)
            together.Keep();
        together.HasNews = false;
        if (!isFree || together.Waiting.Count == 0 || !together.IsTimeToTry)
            return;
        try
        {
            WriteListed(together.Waiting);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            together.Refuse(e);
            return;
        }
        together.Waiting.Clear();
        if (isNow)
            PlaceNow();
        else
            together.Placing?.Work.Start(TaskScheduler.Default);
    }

    /// <summary>Without those that fail: the others do not wait for them.</summary>
    private static void TakeBytes(Dictionary<string, Func<byte[]>> held, Dictionary<string, byte[]> files)
    {
        foreach (var (name, data) in held)
            try
            {
                files[name] = data();
            }
            catch (Exception e)
            {
                Log.Exception(e, name);
            }
    }

    private static byte[] Pack(Dictionary<string, byte[]> files)
    {
        using var packed = new MemoryStream();
        using (var archive = new ZipArchive(packed, ZipArchiveMode.Create))
            foreach (var (name, data) in files)
            {
                using var entry = archive.CreateEntry(name, CompressionLevel.NoCompression).Open();
                entry.Write(data);
            }
        return packed.ToArray();
    }

    private static Dictionary<string, byte[]> Unpack(byte[] packed)
    {
        var files = new Dictionary<string, byte[]>();
        if (packed.Length == 0)
            return files;
        try
        {
            using var archive = new ZipArchive(new MemoryStream(packed));
            foreach (var entry in archive.Entries.Where(static entry => IsName(entry.FullName)))
            {
                using var data = new MemoryStream();
                using (var content = entry.Open())
                    content.CopyTo(data);
                files[entry.FullName] = data.ToArray();
            }
            return files;
        }
        catch (InvalidDataException e)
        {
            Log.Exception(e, nameof(DataFolder));
            return [];
        }
    }

    /// <summary>All or none. They still have to be put in place, unless they are in memory.</summary>
    private static void WriteListed(IReadOnlyDictionary<string, byte[]> files)
    {
        var together = Game.Current.Part<Together>();
        if (Path is null)
        {
            foreach (var (name, data) in files)
                InMemory[name] = data;
            together.Accept();
            return;
        }
        // First of all, or it would replace them in the next run.
        if (together.IsKept)
            files = new OrderedDictionary<string, byte[]>(files.Prepend(new(Kept, [])));
        string[] paths = [.. files.Keys.Select(FullPath)];
        try
        {
            foreach (var (name, data) in files)
                WriteBeside(FullPath(name), data);
            WriteNew(FullPath(ListOfFinished), Encoding.UTF8.GetBytes(string.Join('\n', files.Keys) + '\n'));
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            // They would take the room that the next try needs.
            foreach (var file in paths.Select(static file => file + Unfinished).Prepend(FullPath(ListOfFinished)))
                Drop(file);
            throw;
        }
        together.Accept();
        together.Place(paths);
    }

    private static void PlaceNow()
    {
        Game.Current.Part<Together>().Placing?.Work.RunSynchronously(TaskScheduler.Default);
        FinishPlacing();
    }

    /// <summary>Before anything looks at the folder or changes it.</summary>
    /// <returns>False while another program keeps a file from its place. It stays listed, and is tried again.</returns>
    private static bool FinishPlacing()
    {
        var (together, written) = (Game.Current.Part<Together>(), Game.Current.Part<Written>());
        if (!together.TakeUp())
            return false;
        if (together.Placing is not var (work, files))
            return true;
        if (work.IsFaulted)
        {
            if (!together.IsTimeToTry)
                return false;
            work = together.Place(files);
            work.RunSynchronously(TaskScheduler.Default);
        }
        try
        {
            work.GetAwaiter().GetResult();
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            together.Refuse(e);
            return false;
        }
        together.Placing = null;
        together.Accept();
        written.Files.UnionWith(files);
        if (!Directory.Exists(Path))
            (written.HasFolder, written.IsFolderNew) = (false, true);
        if (together is { IsKept: true, Waiting.Count: 0 })
        {
            Drop(FullPath(Kept));
            together.IsKept = File.Exists(FullPath(Kept));
        }
        return true;
    }
}
