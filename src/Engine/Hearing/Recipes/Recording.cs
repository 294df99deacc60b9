using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// A rendered sound, which can be played while the rest of it is still being rendered. What rings on past the end of a loop lies behind it, and
/// sounds over the beginning of every further round. The samples lie packed and outside the collector's heap, which would keep an episode's long
/// after its end. They are freed when the last holder lets go.
/// </summary>
internal sealed unsafe class Recording
{
    private const int All = int.MaxValue;

    /// <summary>How many seconds before the wanted place rendering begins, because notes from then may still be heard there.</summary>
    private const double LongestMemory = 6;

    private readonly int _from;
    /// <summary>For each tenth of a second of the sound, whether music becomes quieter while it is heard. Null when it never does.</summary>
    private readonly bool[]? _leads;
    private byte* _packed;
    private volatile int _ready;
    /// <summary>The number of holders. At first these are the maker and the thread that renders.</summary>
    private int _holders = 2;

    /// <param name="from">The place in seconds that is rendered first, so that music can go on at once where it stopped.</param>
    public Recording(SoundRecipe recipe, double from = 0)
    {
        Frames = ToFrames(recipe.Length);
        var ringing = recipe.Loop ? Math.Clamp(ToFrames(recipe.Ringing) - Frames, 0, Frames) : 0;
        AllFrames = Frames + ringing;
        _from = _ready = Math.Min(ToFrames(from), Frames) / Synth.Block * Synth.Block;
        _leads = LeadingTenths(recipe);
        _packed = (byte*)NativeMemory.AllocZeroed((nuint)Bytes);
        Rendering = Task.Run(() => Render(recipe));
        Rendering.Forget();
    }

    /// <summary>The length in frames, without what rings on.</summary>
    public int Frames { get; }
    public Task Rendering { get; }

    public long Bytes => (AllFrames + Synth.Block - 1) / Synth.Block * (Synth.Block / SamplePacking.Frames) * (long)SamplePacking.Bytes;
    /// <summary>Whether somebody besides the maker holds the recording.</summary>
    public bool IsInUse => Volatile.Read(ref _holders) > 1;

    private int AllFrames { get; }

    /// <summary>Adds a holder. Call it only while somebody else still holds the recording.</summary>
    public void Hold() => Interlocked.Increment(ref _holders);

    public void LetGo()
    {
        // The system takes 1.6 ms to get a piece of music's memory back, and neither a frame nor the speakers may wait for that.
        if (Interlocked.Decrement(ref _holders) == 0)
            Task.Run(FreeSamples).Forget();
    }

    // Clips and voices are often dropped without letting go, for example with their game.
    ~Recording() => FreeSamples();

    public bool Has(double frame) => _ready == All || (frame >= _from && frame < _ready);
    public bool IsPast(double frame) => frame >= AllFrames;

    /// <summary>Whether music becomes quieter at this place of the sound.</summary>
    public bool IsLeading(double frame) => _leads is not null && (int)(frame * 10 / Mixer.Rate) is var tenth && tenth < _leads.Length && _leads[tenth];

    /// <summary>Unpacks the samples of one block. Beyond the end there is silence.</summary>
    public void Unpack(long block, Span<short> stereo)
    {
        if (block < 0 || block * SamplePacking.Frames >= AllFrames)
            stereo.Clear();
        else
            SamplePacking.Unpack(new(_packed + block * SamplePacking.Bytes, SamplePacking.Bytes), stereo);
        GC.KeepAlive(this);
    }

    private static int ToFrames(double seconds) => (int)Math.Round(seconds * Mixer.Rate);

    private void FreeSamples()
    {
        if (_packed is null)
            return;
        NativeMemory.Free(_packed);
        NativeHeap.NoteFreed(Bytes);
        _packed = null;
    }

    // The times begin a moment early, so that a voice in the middle of a sound finds room.
    private static bool[]? LeadingTenths(SoundRecipe recipe)
    {
        bool[]? tenths = null;
        foreach (var note in recipe.Notes)
        {
            if (!note.Voice.Leads)
                continue;
            tenths ??= new bool[(int)(recipe.Ringing * 10) + 1];
            var end = Math.Min(note.End, note.At + Math.Max(note.Hold, 0.1));
            for (var i = Math.Max(0, (int)(note.At * 10) - 1); i < end * 10 && i < tenths.Length; i++)
                tenths[i] = true;
        }
        return tenths;
    }

    private void Render(SoundRecipe recipe)
    {
        try
        {
            Render(recipe, _from, AllFrames, static (recording, frames) => recording._ready = frames);
            Render(recipe, 0, _from, static (_, _) => { });
        }
        finally
        {
            // This is done even after a failure, or the players would wait for ever.
            _ready = All;
            LetGo();
        }
    }

    private void Render(SoundRecipe recipe, int from, int to, Action<Recording, int> done)
    {
        var at = Math.Max(0, from - ToFrames(LongestMemory) / Synth.Block * Synth.Block);
        var synth = new Synth(recipe, at);
        Span<float> block = stackalloc float[Synth.Block * 2];
        for (; at < to; at += Synth.Block)
        {
            synth.Render(block);
            if (at < from)
                continue;
            Store(block, at);
            done(this, at + Synth.Block);
        }
    }

    // Sound that still rings at the very end is faded and not cut.
    private void Store(ReadOnlySpan<float> block, int at)
    {
        const float fade = Mixer.Rate / 50f;
        Span<short> samples = stackalloc short[Synth.Block * 2];
        for (var i = 0; i < block.Length; i++)
        {
            var gain = Math.Clamp((AllFrames - 1 - at - i / 2) / fade, 0, 1);
            samples[i] = (short)Math.Clamp(MathF.Round(block[i] * gain * 32767), -32767, 32767);
        }
        for (var i = 0; i < Synth.Block; i += SamplePacking.Frames)
            SamplePacking.Pack(samples[(i * 2)..], new(_packed + (at + i) / SamplePacking.Frames * (long)SamplePacking.Bytes, SamplePacking.Bytes));
    }
}
