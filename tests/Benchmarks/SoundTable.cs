/*
 * Lists the game's sounds with their measured length, loudness, peak and sharpness, and can write
 * each one as a WAV file. Print reads the options, starts a game so that the resources can be
 * listed, and handles the addresses in ordinal order; SoundMeasures does the measuring.
 */
using System.Buffers.Binary;
using System.Runtime.InteropServices;
using Engine;

namespace Lumora.Benchmarks;

/// <summary>Prints how the working copy's sounds are heard, in a table, and saves the sounds as files.</summary>
internal static class SoundTable
{
    /// <param name="words">Beginnings of addresses below "Sounds", "--save FOLDER" for the sounds as files, and "--voices" for each voice
    /// alone.</param>
    public static void Print(string[] words)
    {
        string? folder = null;
        // Options are read from the end: "--voices" has to be last, and "--save FOLDER" right
        // before it or last. What remains filters the addresses.
        var hasVoices = words is [.., "--voices"];
        if (hasVoices)
            words = words[..^1];
        if (words is [.. var names, "--save", var named])
            (words, folder) = (names, Directory.CreateDirectory(named).FullName);
        using var game = new TestGame(new GameOptions { ContentFolders = [.. new GameOptions().ContentFolders, TrialContent.WorkingCopy] });
        Console.WriteLine($"{"",-34}{"seconds",8}{"LUFS",8}{"loudest",9}{"peak, dB",10}{"sharp, %",10}{"render, ms",12}");
        foreach (var address in Resources.List("Sounds").Select(static file => file["Sounds/".Length..].Replace(".sound.json", "")).Order(StringComparer.Ordinal))
        {
            // A word matches anywhere in the address, with case, and one match is enough. Without
            // words all sounds but the instruments are listed.
            if (address.StartsWith("Instruments/", StringComparison.Ordinal) || (words.Length > 0 && !words.Any(word => address.Contains(word, StringComparison.Ordinal))))
                continue;
            var sound = SoundMeasures.Of(address);
            // The peak becomes decibels relative to full scale: 1 gives 0 and 0.5 gives -6.0.
            Console.WriteLine($"{address,-34}{sound.Length,8:0.0}{sound.Loudness,8:0.0}{sound.Loudest,9:0.0}{20 * Math.Log10(sound.Peak),10:0.0}{sound.Sharpness * 100,10:0}{sound.Rendering,12:0}");
            if (sound.Length > 20)
                Console.WriteLine($"    every 4 s: {OverTime(sound)}");
            foreach (var (name, voice) in hasVoices ? SoundMeasures.OfVoices(address) : [])
                Console.WriteLine($"  {name,-32}{voice.Length,8:0.0}{voice.Loudness,8:0.0}{voice.Loudest,9:0.0}");
            foreach (var rub in sound.Rubs)
                Console.WriteLine($"    {rub}");
            // Slashes become hyphens, so all files lie directly in the one folder.
            if (folder is not null)
                Save(Path.Combine(folder, address.Replace('/', '-') + ".wav"), sound.Samples);
        }
    }

    /// <summary>The loudness of each four seconds, in LUFS.</summary>
    public static string OverTime(SoundMeasures sound) =>
        string.Join(' ', sound.Loudnesses(40).Where(static (_, i) => i % 40 == 0).Select(static loudness => $"{loudness:0}"));

    /// <summary>Writes a WAV file of samples at 48 kHz, left and right in turn.</summary>
    public static void Save(string file, ReadOnlySpan<float> samples)
    {
        // The header takes 44 bytes and each sample two. Four samples make 52 bytes, with 44 as
        // the RIFF size and 8 as the data size.
        var bytes = new byte[44 + samples.Length * 2];
        "RIFF\0\0\0\0WAVEfmt "u8.CopyTo(bytes);
        BinaryPrimitives.WriteInt32LittleEndian(bytes.AsSpan(4), bytes.Length - 8);
        // The integers hold the format chunk from its length on, two 16-bit fields packed into one
        // where needed, low half first: PCM with 2 channels, then 4 bytes a frame with 16 bits a
        // sample. AsBytes keeps the machine's byte order, so this relies on a little-endian one.
        ReadOnlySpan<int> format = [16, 1 | (2 << 16), 48_000, 48_000 * 4, 4 | (16 << 16)];
        MemoryMarshal.AsBytes(format).CopyTo(bytes.AsSpan(16));
        "data"u8.CopyTo(bytes.AsSpan(36));
        BinaryPrimitives.WriteInt32LittleEndian(bytes.AsSpan(40), samples.Length * 2);
        // Samples beyond -1 to 1 are clamped, because the cast to short would otherwise wrap them
        // around.
        for (var i = 0; i < samples.Length; i++)
            BinaryPrimitives.WriteInt16LittleEndian(bytes.AsSpan(44 + i * 2), (short)(Math.Clamp(samples[i], -1, 1) * 32767));
        File.WriteAllBytes(file, bytes);
    }
}
