using System.Collections.Concurrent;
using System.IO.Enumeration;

namespace Engine;

/// <summary>
/// The one folder that belongs to the game. A file is written beside the old one and then put in its place, so that a killed program leaves either of
/// them whole. Without a folder, the files live as long as the run.
/// </summary>
public static partial class DataFolder
{
    private const string Unfinished = ".unfinished";

    private sealed class Memory
    {
        public readonly IDictionary<string, byte[]> Files = Game.Current.Options.FilesInMemory ?? new Dictionary<string, byte[]>();
        /// <summary>Whether the files live in memory in place of a data folder that cannot be used.</summary>
        public bool IsInstead;
    }

    private sealed class Written
    {
        public readonly HashSet<string> Files = [];
        public readonly ConcurrentDictionary<string, Lock> Gates = [];
        public Task Flushing = Task.CompletedTask, Copying = Task.CompletedTask;
        public bool HasFolder, IsFolderNew;
        public Action? Remade;

        public void BeginFlush()
        {
            string[] files = [.. Files];
            Files.Clear();
            Flushing = Task.Run(() => Array.ForEach(files, file => Flush(file, this)));
        }

        public void Replace(string file)
        {
            using var turn = Hold(file);
            File.Move(file + Unfinished, file, overwrite: true);
        }

        // Windows can neither replace nor read a file that is just being flushed, so the two take turns there, file by file.
        public Lock.Scope Hold(string file) => OperatingSystem.IsWindows() ? Gates.GetOrAdd(file, static _ => new()).EnterScope() : default;
    }

    /// <summary>
    /// Raised when somebody has deleted the folder during play and it has been made anew. Whoever has something in it writes that again.
    /// </summary>
    public static event Action Remade
    {
        add => Game.Current.Part<Written>().Remade += value;
        remove => Game.Current.Part<Written>().Remade -= value;
    }

    // A subfolder that cannot be read must not hide the others.
    private static readonly EnumerationOptions Everything = new() { RecurseSubdirectories = true, AttributesToSkip = 0 };

    public static string? Path => IsLeftAlone ? null : Game.Current.Options.DataFolder;

    /// <summary>Whether nothing of this run lasts, because the data folder was given up with <see cref="LeaveAlone"/>.</summary>
    public static bool IsLeftAlone => Game.Current.Part<Memory>().IsInstead;

    private static IDictionary<string, byte[]> InMemory => Game.Current.Part<Memory>().Files;

    public static byte[]? Read(string name)
    {
        Check(name);
        if (Held?.GetValueOrDefault(name) is { } held)
            return held().ToArray();
        if (Game.Current.Part<Together>().Waiting.GetValueOrDefault(name) is { } waiting)
            return waiting.ToArray();
        if (Path is null)
            return InMemory.TryGetValue(name, out var data) ? data.ToArray() : null;
        var file = Find(name);
        using var turn = Hold(file);
        return File.Exists(file) ? File.ReadAllBytes(file) : null;
    }

    /// <summary>
    /// Writes a file. What the disk refuses waits until it can be written: see <see cref="IsWaiting"/>. Who must know at once calls <see
    /// cref="Replace"/>.
    /// </summary>
    public static void Write(string name, ReadOnlySpan<byte> data)
    {
        Check(name);
        var (held, together) = (Held, Game.Current.Part<Together>());
        if (held is null)
            try
            {
                WriteAlone(name, data);
                together.Accept();
                return;
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException)
            {
                together.Refuse(e);
                // Perhaps only this file is in use. Then a list of finished files can still be made.
                together.TryNow();
                held = together.Files = [];
            }
        var bytes = data.ToArray();
        held[name] = () => bytes;
    }

    /// <summary>
    /// Writes a file that is asked for its bytes only when the frame ends, so that a record costs as much for ten saves as for one. Does nothing and
    /// returns false when this frame holds no files back.
    /// </summary>
    public static bool WriteAtEndOfFrame(string name, Func<byte[]> data)
    {
        Check(name);
        if (Held is not { } held)
            return false;
        held[name] = data;
        return true;
    }

    /// <summary>Writes a secret, in a file that only this user can read. It is written at once, apart from whatever else the frame writes.</summary>
    public static void WritePrivate(string name, ReadOnlySpan<byte> data)
    {
        Check(name);
        if (Path is null)
        {
            InMemory[name] = data.ToArray();
            return;
        }
        Forget(name);
        WritePrivateFile(FullPath(name), data);
    }

    /// <summary>Writes a file that only this user can read. On Windows it has the rights of the folder, which lies in the user's profile.</summary>
    internal static void WritePrivateFile(string file, ReadOnlySpan<byte> data)
    {
        var options = new FileStreamOptions { Mode = FileMode.CreateNew, Access = FileAccess.Write };
        if (!OperatingSystem.IsWindows())
            options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        Directory.CreateDirectory(System.IO.Path.GetDirectoryName(file)!);
        // A file that was left behind would keep its rights.
        File.Delete(file + Unfinished);
        using (var stream = new FileStream(file + Unfinished, options))
            stream.Write(data);
        PutInPlace(file);
    }

    /// <summary>Whether the folder can be written to. This is tried with all that waits and a small file, which does not stay.</summary>
    public static bool CanWrite()
    {
        const string Probe = "probe";
        try
        {
            Replace(new Dictionary<string, byte[]> { [Probe] = [0] });
            return Delete(Probe);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            return false;
        }
    }

    /// <summary>
    /// Whether the folder can be read, with what an earlier run has left, and each file directly in it that matters. A file that cannot be opened may
    /// be whole, and whoever plays on as if it were not there would lose what is in it.
    /// </summary>
    public static bool CanRead(Func<string, bool> matters)
    {
        if (Path is null || !Directory.Exists(Path))
            return true;
        var together = Game.Current.Part<Together>();
        together.TryNow();
        if (!together.TakeUp())
            return false;
        FinishPlacing();
        try
        {
            foreach (var file in Directory.EnumerateFiles(Path).Where(file => matters(System.IO.Path.GetFileName(file))))
                File.OpenHandle(file).Dispose();
            return true;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"The data folder cannot be read: {e.Message}");
            return false;
        }
    }

    /// <summary>
    /// Gives up a folder that cannot be used. The run goes on in memory, with what can be read of the folder, and changes nothing in it any more.
    /// </summary>
    public static void LeaveAlone()
    {
        if (Path is null)
            return;
        foreach (var name in List())
            try
            {
                if (Read(name) is { } data)
                    InMemory[name] = data;
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException)
            {
                Log.Warning($"{name} stays out of this run: {e.Message}");
            }
        Game.Current.Part<Together>().Placing = null;
        Game.Current.Part<Memory>().IsInstead = true;
    }

    public static bool Exists(string name)
    {
        Check(name);
        return Held?.ContainsKey(name) == true || Game.Current.Part<Together>().Waiting.ContainsKey(name)
            || (Path is null ? InMemory.ContainsKey(name) : File.Exists(Find(name)));
    }

    /// <summary>Deletes a file. Returns false when there was none.</summary>
    public static bool Delete(string name)
    {
        if (!Exists(name))
            return false;
        Forget(name);
        if (Path is null)
            InMemory.Remove(name);
        else
            using (Hold(FullPath(name)))
                File.Delete(FullPath(name));
        return true;
    }

    /// <summary>Keeps a file that cannot be read under another name, where the next write leaves it alone. Returns that name.</summary>
    public static string SetAside(string name)
    {
        Check(name);
        FinishPlacing();
        var aside = name + ".damaged";
        if (Path is not null)
            using (Hold(FullPath(name)))
                File.Move(FullPath(name), FullPath(aside), overwrite: true);
        else if (InMemory.Remove(name, out var data))
            InMemory[aside] = data;
        return aside;
    }

    /// <summary>The names of all files in order, those in subfolders with a slash. A star in the pattern stands for any characters.</summary>
    public static IReadOnlyList<string> List(string pattern = "*")
    {
        FinishPlacing();
        return [.. InMemoryOrOnDisk().Union(Game.Current.Part<Together>().Waiting.Keys).Order(StringComparer.Ordinal)
            .Where(n => !n.EndsWith(Unfinished) && FileSystemName.MatchesSimpleExpression(pattern, n, false))];

        static IEnumerable<string> InMemoryOrOnDisk() => Path switch
        {
            null => InMemory.Keys,
            { } folder when Directory.Exists(folder) => Directory.EnumerateFiles(folder, "*", Everything).Select(f => System.IO.Path.GetRelativePath(folder, f).Replace('\\', '/')),
            _ => [],
        };
    }

    /// <summary>Deletes everything in the folder, with its subfolders.</summary>
    public static void Clear()
    {
        var together = Game.Current.Part<Together>();
        together.Files?.Clear();
        together.Waiting.Clear();
        if (Path is null)
        {
            InMemory.Clear();
            return;
        }

        FinishPlacing();
        together.Placing = null;
        var folder = new DirectoryInfo(Path);
        if (!folder.Exists)
            return;
        var written = Game.Current.Part<Written>();
        Task.WaitAll(written.Flushing, written.Copying);
        foreach (var file in folder.EnumerateFiles())
            file.Delete();
        foreach (var below in folder.EnumerateDirectories())
            below.Delete(recursive: true);
    }

    /// <summary>
    /// Makes a second file with this ending beside each of these. On another thread, the maker gets the content of both, and what it returns becomes
    /// the second file. Nobody waits for it, and whatever fails is left out.
    /// </summary>
    public static void WriteBeside(IEnumerable<string> names, string ending, Func<byte[], byte[]?, byte[]?> make)
    {
        string[] known = [.. names];
        Array.ForEach(known, Check);
        if (Path is null)
        {
            foreach (var name in known)
                if (InMemory.TryGetValue(name, out var file) && make(file, InMemory.TryGetValue(name + ending, out var other) ? other : null) is { } made)
                    InMemory[name + ending] = made;
            return;
        }
        FinishPlacing();
        var written = Game.Current.Part<Written>();
        var files = Array.ConvertAll(known, FullPath);
        written.Copying = written.Copying.ContinueWith(_ => Array.ForEach(files, file => MakeBeside(file, file + ending, make, written)), TaskScheduler.Default);
    }

    /// <summary>
    /// Writes what the frame has held back, and brings all that was written onto the disk itself, so that it survives a power cut too. That can take
    /// longer than a frame, and one tap saves several records, so another thread does it.
    /// </summary>
    internal static void StepFrame()
    {
        WriteHeld();
        var written = Game.Current.Part<Written>();
        if (written.IsFolderNew)
        {
            written.IsFolderNew = false;
            Log.Warning("The data folder was deleted during play. Everything is written again.");
            WriteTogether();
            written.Remade.Raise();
            WriteHeld();
        }
        if (written.Files.Count > 0 && written.Flushing.IsCompleted)
            written.BeginFlush();
    }

    /// <summary>Completes everything at the end of the game, so that nothing is on its way any more.</summary>
    internal static void Settle()
    {
        var written = Game.Current.Part<Written>();
        TryAgain();
        WriteHeld();
        FinishPlacing();
        Task.WaitAll(written.Flushing, written.Copying);
        StepFrame();
        written.Flushing.Wait();
    }

    private static void MakeBeside(string file, string other, Func<byte[], byte[]?, byte[]?> make, Written written)
    {
        try
        {
            byte[] data;
            using (written.Hold(file))
                data = File.ReadAllBytes(file);
            if (make(data, File.Exists(other) ? File.ReadAllBytes(other) : null) is not { } made)
                return;
            WriteNew(other + Unfinished, made);
            File.Move(other + Unfinished, other, overwrite: true);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            // The file is gone meanwhile, or the disk refuses it, which the next write reports.
            Drop(other + Unfinished);
        }
    }

    private static void WriteAlone(string name, ReadOnlySpan<byte> data)
    {
        if (Path is null)
        {
            InMemory[name] = data.ToArray();
            return;
        }
        var file = FullPath(name);
        try
        {
            WriteBeside(file, data);
            PutInPlace(file);
        }
        catch (Exception)
        {
            // On a full disk, the unfinished file would take the room that the next try needs.
            Drop(file + Unfinished);
            throw;
        }
    }

    private static void WriteBeside(string file, ReadOnlySpan<byte> data)
    {
        if (System.IO.Path.GetDirectoryName(file) is { } folder && !Directory.Exists(folder))
        {
            // Subfolders come and go. Only when the whole folder is missing was it deleted during play.
            var written = Game.Current.Part<Written>();
            written.IsFolderNew |= written.HasFolder && !Directory.Exists(Path);
            Directory.CreateDirectory(folder);
        }
        Game.Current.Part<Written>().HasFolder = true;
        WriteNew(file + Unfinished, data);
    }

    // The mode "Create" empties even a new file, and Linux then sends it to the disk as it is closed, while the frame waits.
    private static void WriteNew(string file, ReadOnlySpan<byte> data)
    {
        using var handle = File.OpenHandle(file, File.Exists(file) ? FileMode.Create : FileMode.CreateNew, FileAccess.Write);
        RandomAccess.Write(handle, data, 0);
    }

    private static void PutInPlace(string file)
    {
        var written = Game.Current.Part<Written>();
        written.Replace(file);
        written.Files.Add(file);
    }

    private static void Flush(string file, Written written)
    {
        try
        {
            using var turn = written.Hold(file);
            using var handle = File.OpenHandle(file, FileMode.Open, FileAccess.ReadWrite, FileShare.ReadWrite | FileShare.Delete);
            RandomAccess.FlushToDisk(handle);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            // The file was deleted meanwhile, or the disk refuses, which the next write reports.
        }
    }

    /// <summary>Removes a file from what is still to be written, so that nothing brings it back.</summary>
    private static void Forget(string name)
    {
        var together = Game.Current.Part<Together>();
        together.Files?.Remove(name);
        if (together.Waiting.Remove(name))
            together.NextKeep = 0;
        if (!FinishPlacing())
            Drop(FullPath(name) + Unfinished);
    }

    private static void Drop(string unfinished)
    {
        try
        {
            File.Delete(unfinished);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            // The file only takes up space.
        }
    }

    /// <summary>The path of a file. While another program holds the old one in its place, this is the path of the new one beside it.</summary>
    private static string Find(string name)
    {
        var file = FullPath(name);
        return !FinishPlacing() && Game.Current.Part<Together>().Placing?.Files.Contains(file) == true && File.Exists(file + Unfinished) ? file + Unfinished : file;
    }

    private static string FullPath(string name) => System.IO.Path.Combine(Path!, name);
    private static Lock.Scope Hold(string file) => Game.Current.Part<Written>().Hold(file);

    // Names can come from saved or sent data, and none may lead out of the folder.
    private static void Check(string name)
    {
        if (!IsName(name))
            throw new ArgumentException($"\"{name}\" is no name for a file in the data folder", nameof(name));
    }

    private static bool IsName(string name) => name.AsSpan().IndexOfAny("\\:*?\"<>|\0") < 0 && !name.Split('/').Any(part => part.Trim() is "" or "." or "..");
}
