using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Engine.Desktop;

/// <summary>Plays sound on the system's usual output. When that changes, for example to headphones that are plugged in, the sound follows.</summary>
internal sealed unsafe class Speakers : ISpeakers
{
    private readonly float[] _block = new float[2048];
    private readonly SDL_AudioStream* _stream;
    private GCHandle _self;
    private Action<Span<float>>? _fill;

    private Speakers()
    {
        _self = GCHandle.Alloc(this);
        var format = new SDL_AudioSpec { format = SDL_AUDIO_F32, channels = 2, freq = Mixer.Rate };
        _stream = SDL_OpenAudioDeviceStream(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, &format, &OnWanted, GCHandle.ToIntPtr(_self));
    }

    /// <summary>Opens the output. Null on a machine without a sound device, where the game runs silently.</summary>
    public static Speakers? Open()
    {
        if (!SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO))
            return null;
        var speakers = new Speakers();
        if (speakers._stream != null)
            return speakers;
        speakers.Dispose();
        return null;
    }

    public void Start(Action<Span<float>> fill)
    {
        _fill = fill;
        SDL_ResumeAudioStreamDevice(_stream);
    }

    public void Stop()
    {
        SDL_PauseAudioStreamDevice(_stream);
        // Sound that was mixed but not heard would otherwise come first when the output goes on.
        SDL_ClearAudioStream(_stream);
    }

    public void PlayAhead(double seconds)
    {
        // The output's own thread fills the same block, and holds the lock meanwhile.
        SDL_LockAudioStream(_stream);
        Put((int)(seconds * Mixer.Rate) * 2);
        SDL_UnlockAudioStream(_stream);
    }

    public void Dispose()
    {
        if (!_self.IsAllocated)
            return;
        SDL_DestroyAudioStream(_stream);
        _self.Free();
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void OnWanted(nint self, SDL_AudioStream* stream, int bytes, int total) =>
        ((Speakers)GCHandle.FromIntPtr(self).Target!).Put(bytes / sizeof(float));

    private void Put(int samples)
    {
        for (var left = samples; left > 0;)
        {
            var part = _block.AsSpan(0, Math.Min(left + left % 2, _block.Length));
            _fill!(part);
            fixed (float* start = part)
                SDL_PutAudioStreamData(_stream, (nint)start, part.Length * sizeof(float));
            left -= part.Length;
        }
    }
}
