using Lumora.Data;

namespace Lumora.Playthrough;

/// <summary>Harms each saved record in turn: it is empty, cut, overwritten, gone, in use by another program, or comes from a launch years ahead. The
/// player must always get home, be told, and keep all the rest.</summary>
public sealed class Harm(int seed, Diary diary)
{
    private enum Kind { Empty, Cut, Overwritten, Gone, InUse, FromTheFuture }

    private readonly Random _chance = new(seed);
    private int _told;

    public string Run(string saves)
    {
        var evening = SavedDay.All(saves, SavedDay.Evening).MaxBy(static evening => evening.Now)!;
        // One launch on the next day makes the copies, and another one shows what the player has.
        using var whole = new ScratchFolder();
        evening.Unpack(whole.Path);
        var now = evening.Now.Date.AddDays(1).AddHours(9);
        Look(whole.Path, now, inUse: null, out _);
        var before = Look(whole.Path, now.AddMinutes(1), inUse: null, out _);
        using var later = new ScratchFolder();
        Copy(whole.Path, later.Path);
        Look(later.Path, now.AddYears(3), inUse: null, out _);

        var files = Directory.GetFiles(whole.Path).Where(static file => new FileInfo(file).Length > 0).Select(static file => Path.GetFileName(file)).Where(RecordFiles.IsOne).Order(StringComparer.Ordinal).ToArray();
        foreach (var file in files)
            foreach (var kind in Enum.GetValues<Kind>())
            {
                using var folder = new ScratchFolder { IsKept = true };
                Copy(whole.Path, folder.Path);
                Spoil(Path.Combine(folder.Path, file), kind, Path.Combine(later.Path, file));
                diary.Write(now, $"{file} {kind}");
                var after = Look(folder.Path, now.AddMinutes(2), kind == Kind.InUse ? Path.Combine(folder.Path, file) : null, out var isTold);
                if (before.LostIn(after, kind == Kind.FromTheFuture ? file : null) is [_, ..] lost)
                    throw new Finding($"With {file} {kind} the game in {folder.Path} has lost {string.Join(", ", lost)}");
                // A record that nothing has asked for yet still lies there as it was.
                var harmed = Path.Combine(folder.Path, file);
                var isAsked = kind == Kind.Gone ? File.Exists(harmed) : File.Exists(harmed + ".damaged") || kind == Kind.InUse;
                if (!isTold && isAsked && kind != Kind.FromTheFuture)
                    throw new Finding($"With {file} {kind} the player was not told, see {folder.Path}");
                _told += isTold ? 1 : 0;
                folder.IsKept = false;
            }
        return $"harm: seed {seed}, {files.Length} records, each harmed in {Enum.GetValues<Kind>().Length} ways; the player was told {_told} times and kept everything";
    }

    private void Spoil(string file, Kind kind, string later)
    {
        var bytes = File.ReadAllBytes(file);
        var at = _chance.Next(bytes.Length);
        switch (kind)
        {
            case Kind.Empty:
                File.WriteAllBytes(file, []);
                break;
            case Kind.Cut:
                File.WriteAllBytes(file, bytes[..at]);
                break;
            case Kind.Overwritten:
                bytes[at] ^= (byte)_chance.Next(1, 256);
                File.WriteAllBytes(file, bytes);
                break;
            case Kind.Gone:
                File.Delete(file);
                break;
            case Kind.FromTheFuture when File.Exists(later):
                File.Copy(later, file, overwrite: true);
                break;
        }
    }

    /// <summary>Launches the game and returns what the player has once the main page is open.</summary>
    private Belongings Look(string folder, DateTime now, string? inUse, out bool isTold)
    {
        using var handset = new Handset(_chance.Next()) { Folder = folder, Now = now, FrameLength = 0.1 };
        var (user, wasTold) = (inUse is null ? null : File.Open(inUse, FileMode.Open, FileAccess.ReadWrite, FileShare.None), false);
        handset.Launch();
        handset.FrameEnded = () =>
        {
            if (SensiblePlayer.Facing is not SaveNotice)
                return;
            wasTold = true;
            // The player has closed the other program, and tries again.
            user?.Dispose();
        };
        handset.Play(static () => SensiblePlayer.Look());
        var belongings = Belongings.Read(isActing: false);
        // The notice may have been the first to read a record, so the game runs on for a moment.
        handset.Play(static () => Wait.RealSeconds(1, Game.Running));
        isTold = wasTold;
        handset.Close();
        return belongings;
    }

    private static void Copy(string from, string to)
    {
        foreach (var file in Directory.GetFiles(from))
            File.Copy(file, Path.Combine(to, Path.GetFileName(file)));
    }
}
