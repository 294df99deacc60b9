using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// A rendered sound, which can be played while the rest of it is still being rendered. What rings on past the end of
/// a loop lies behind it, and sounds over the beginning of every further round. The samples lie outside the collector's
/// heap, which would keep an episode's long after its end, and go when the last one that holds them lets go.
/// </summary>
internal sealed unsafe class Recording
{
    private const int All = int.MaxValue;

    private short* _samples;
    private volatile int _ready;
    /// <summary>At first its maker and the thread that renders it.</summary>
    private int _holders = 2;

    public Recording(SoundRecipe recipe)
    {
        Frames = ToFrames(recipe.Length);
        var ringing = recipe.Loop ? Math.Clamp(ToFrames(recipe.Ringing) - Frames, 0, Frames) : 0;
        AllFrames = Frames + ringing;
        _samples = (short*)NativeMemory.AllocZeroed((nuint)Bytes);
        Rendering = Task.Run(() => Render(recipe));
        Rendering.Forget();
    }

    /// <summary>Without what rings on.</summary>
    public int Frames { get; }
    public Task Rendering { get; }

    public long Bytes => 4L * AllFrames;
    /// <summary>Somebody besides its maker holds it.</summary>
    public bool IsInUse => Volatile.Read(ref _holders) > 1;

    private int AllFrames { get; }

    /// <summary>Only while somebody else still holds it.</summary>
    public void Hold() => Interlocked.Increment(ref _holders);

    public void LetGo()
    {
        // The system takes 1.6 ms to get a piece of music's memory back: neither a frame nor the speakers wait for that.
        if (Interlocked.Decrement(ref _holders) == 0)
            Task.Run(FreeSamples).Forget();
    }

    // Clips and voices are also simply dropped, such as with their game.
    ~Recording() => FreeSamples();

    public bool Has(double frame) => _ready == All || frame < _ready;
    public bool IsPast(double frame) => frame >= AllFrames;

    /// <summary>In a loop, frames count on from round to round.</summary>
    public (float Left, float Right) Read(double frame, bool loop)
    {
        var whole = (long)frame;
        var part = (float)(frame - whole);
        var (left, right) = At(whole, loop);
        if (part == 0)
            return (left, right);
        var (nextLeft, nextRight) = At(whole + 1, loop);
        return (left + (nextLeft - left) * part, right + (nextRight - right) * part);
    }

    private static int ToFrames(double seconds) => (int)Math.Round(seconds * Mixer.Rate);

    private void FreeSamples()
    {
        if (_samples is null)
            return;
        NativeMemory.Free(_samples);
        NativeHeap.NoteFreed(Bytes);
        _samples = null;
    }

    private (float Left, float Right) At(long frame, bool loop)
    {
        if (frame < Frames || !loop)
            return At(frame);
        var (left, right) = At(frame % Frames);
        var (ringingLeft, ringingRight) = At(frame % Frames + Frames);
        return (left + ringingLeft, right + ringingRight);
    }

    private (float Left, float Right) At(long frame)
    {
        const float scale = 1 / 32767f;
        var sample = frame >= 0 && frame < AllFrames ? (_samples[frame * 2] * scale, _samples[frame * 2 + 1] * scale) : (0, 0);
        GC.KeepAlive(this);
        return sample;
    }

    private void Render(SoundRecipe recipe)
    {
        try
        {
            var synth = new Synth(recipe);
            Span<float> block = stackalloc float[Synth.Block * 2];
            for (var at = 0; at < AllFrames; at += Synth.Block)
            {
                synth.Render(block);
                Store(block, at);
                _ready = at + Synth.Block;
            }
        }
        finally
        {
            // Also when it failed, or its players would wait for ever.
            _ready = All;
            LetGo();
        }
    }

    // What still rings at the very end is faded rather than cut.
    private void Store(ReadOnlySpan<float> block, int at)
    {
        const float fade = Mixer.Rate / 50f;
        for (var i = 0; i < block.Length && at * 2 + i < AllFrames * 2; i++)
        {
            var gain = Math.Min(1, (AllFrames - 1 - at - i / 2) / fade);
            _samples[at * 2 + i] = (short)Math.Clamp(MathF.Round(block[i] * gain * 32767), -32767, 32767);
        }
    }
}
