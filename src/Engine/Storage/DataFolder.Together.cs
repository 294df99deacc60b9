using System.IO.Compression;
using System.Text;

namespace Engine;

// This part changes several files as one. All are written beside the old ones, then a list of their names, and only then are they put in place. A
// killed program leaves either no list and the old files, or the list, which the next run completes. What the disk refuses waits in memory, and all
// that is written meanwhile joins it, so that the folder always holds one moment. While only a file in use holds the others up, what waits is also
// kept in a file of its own for the next run.
public static partial class DataFolder
{
    private const string ListOfFinished = "together" + Unfinished;
    private const string Kept = "waiting" + Unfinished, NextKept = "waiting.next" + Unfinished;

    /// <summary>The seconds between two tries, because a full disk must not cost a try in every frame.</summary>
    private const double PauseAfterARefusal = 5;

    private sealed class Together
    {
        /// <summary>
        /// The files that are held back from <see cref="WriteTogether"/> to the end of the frame, by name. While the disk refuses earlier files,
        /// every frame holds its files back.
        /// </summary>
        public Dictionary<string, Func<byte[]>>? Files;
        public bool IsPlacedInTheFrame;
        /// <summary>
        /// The files that the disk has refused, each as it was when its frame ended. Later its record may be half way through a step.
        /// </summary>
        public readonly Dictionary<string, byte[]> Waiting = [];
        /// <summary>
        /// The game's running time, in seconds, from which the files in <see cref="Waiting"/> are to be kept on the disk too. Null while there is
        /// nothing new to keep.
        /// </summary>
        public double? NextKeep;
        /// <summary>
        /// Whether the files in <see cref="Waiting"/> are also kept on the disk for the next run, perhaps in an older state. The next list of
        /// finished files empties that copy.
        /// </summary>
        public bool IsKept;
        public (Task Work, string[] Files)? Placing;
        /// <summary>The game's running time, in seconds, since which the disk refuses to write. Null while it takes everything.</summary>
        public double? RefusedSince;
        private double _nextTry;
        private bool _isTakenUp;

        public Together() => TakeUp();

        /// <summary>
        /// Completes the writes that an earlier run has left unfinished: first its listed files, then those that the disk had refused. Both are read
        /// before anything changes.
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
                // A list that names the kept file holds all that is in it. What was kept since is in the file that takes its place.
                if (listed?.Contains(Kept) == true && File.Exists(kept + Unfinished))
                    kept += Unfinished;
                IsKept = File.Exists(kept);
                foreach (var (name, data) in IsKept ? Unpack(File.ReadAllBytes(kept)) : [])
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

        /// <summary>Prepares the work that puts these files in place. A second attempt goes on where the first has ended.</summary>
        public Task Place(string[] files)
        {
            var (list, written) = (FullPath(ListOfFinished), Game.Current.Part<Written>());
            var work = new Task(() =>
            {
                foreach (var file in files.Where(static file => File.Exists(file + Unfinished)))
                    written.Replace(file);
                // The list may have vanished with the folder.
                if (File.Exists(list))
                    File.Delete(list);
            });
            Placing = (work, files);
            return work;
        }

        /// <summary>
        /// Writes all files that the disk has refused into one file of their own, so that a run that ends before they can be written loses nothing.
        /// </summary>
        public void Keep()
        {
            if (!_isTakenUp)
                return;
            NextKeep = Clock.RealTime + PauseAfterARefusal;
            try
            {
                WriteNew(FullPath(NextKept), Pack(Waiting));
                // A list that is to empty the kept file puts this one in its place instead.
                var kept = Find(Kept);
                using (Hold(kept))
                    File.Move(FullPath(NextKept), kept, overwrite: true);
                (IsKept, NextKeep) = (true, null);
                Game.Current.Part<Written>().Files.Add(kept);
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

    /// <summary>Whether the disk has refused something, so that nothing that was written since is in the folder yet.</summary>
    public static bool IsWaiting => Game.Current.Part<Together>() is { Waiting.Count: > 0 } or { Placing.Work.IsFaulted: true };

    /// <summary>The seconds for which the disk has refused to write. 0 while it takes everything.</summary>
    public static double RefusedFor => Game.Current.Part<Together>().RefusedSince is { } since ? Clock.RealTime - since : 0;

    private static Dictionary<string, Func<byte[]>>? Held
    {
        get
        {
            var together = Game.Current.Part<Together>();
            // Nothing may overtake the files that wait.
            if (together.Files is null && (!FinishPlacing() || together.Waiting.Count > 0))
                together.Files = [];
            return together.Files;
        }
    }

    /// <summary>
    /// Begins a step that changes several records, such as taking tokens and paying for them. What is written from here to the end of the frame
    /// reaches the folder then, all of it or none.
    /// </summary>
    public static void WriteTogether()
    {
        WriteBehind();
        if (Path is not null)
            Game.Current.Part<Together>().IsPlacedInTheFrame = true;
    }

    /// <summary>
    /// Begins a step as <see cref="WriteTogether"/> does, for steps that come several times a second. They are as safe from a kill when the frame
    /// ends, but another thread puts the files in place, which can wait long for the disk.
    /// </summary>
    public static void WriteBehind()
    {
        if (Path is not null)
            Game.Current.Part<Together>().Files ??= [];
    }

    /// <summary>
    /// Replaces files now and as one, together with all that waits, for callers that must know that they are on the disk. When it throws, all files
    /// are as they were. A kill leaves all old or all new.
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

        // What this frame holds back is older, and must not land on top of these files.
        foreach (var name in files.Keys)
            together.Files?.Remove(name);
        together.Waiting.Clear();
        PlaceNow();
    }

    /// <summary>Lets what waits be tried again at the end of this frame, because the player has made room.</summary>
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
            together.NextKeep = 0;
        }
        (together.Files, together.IsPlacedInTheFrame) = (null, false);
        if (together is { Waiting.Count: 0, NextKeep: null })
            return;
        if (!FinishPlacing())
        {
            if (Clock.RealTime >= together.NextKeep)
                together.Keep();
            return;
        }
        together.NextKeep = null;
        if (together.Waiting.Count == 0 || !together.IsTimeToTry)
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

    /// <summary>Asks for the bytes of the files that were held back. Those that fail are left out, and the others do not wait for them.</summary>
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

    /// <summary>
    /// Writes all of these files beside the old ones, and their list, or none at all. They still have to be put in place, unless they are in memory.
    /// </summary>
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
        // The kept file is emptied first of all, because it would otherwise replace these files in the next run.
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
            // The unfinished files would take the room that the next try needs.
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

    /// <summary>Puts finished files in place. Called before anything looks at the folder or changes it.</summary>
    /// <returns>False while another program keeps a file from its place. That file stays listed, and is tried again.</returns>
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
