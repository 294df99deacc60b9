namespace Engine;

/// <summary>Turns a recipe into samples, block after block, so that long music can sound while it is being made.</summary>
internal sealed class Synth
{
    public const int Block = 256;

    private readonly IReadOnlyList<Note> _notes;
    private readonly List<Tone> _sounding = [];
    private readonly RoomEffect _room;
    private readonly float _volume, _wall;
    private readonly bool _hasRoom;
    private readonly float[] _mono = new float[Block], _sentLeft = new float[Block], _sentRight = new float[Block];
    private int _next, _at;
    private float _slowLeft, _slowRight;
    private (float First, float Second) _wallLeft, _wallRight;

    /// <param name="from">The frame of the first block. Notes that begin before it are left out.</param>
    public Synth(SoundRecipe recipe, int from = 0)
    {
        _notes = recipe.Notes;
        for (_at = from; _next < _notes.Count && (int)(_notes[_next].At * Mixer.Rate) < from;)
            _next++;
        _volume = recipe.Volume;
        _wall = recipe.Wall == 0 ? 1 : 1 - MathF.Exp(-recipe.Wall * MathF.Tau / Mixer.Rate);
        _room = new(recipe.Room, recipe.SecondsPerBeat);
        _hasRoom = recipe.Voices.Any(v => v.Send > 0);
    }

    /// <summary>Renders the next block, left and right in turn.</summary>
    public void Render(Span<float> stereo)
    {
        stereo.Clear();
        _sentLeft.AsSpan().Clear();
        _sentRight.AsSpan().Clear();
        for (; _next < _notes.Count && (int)(_notes[_next].At * Mixer.Rate) < _at + Block; _next++)
            _sounding.Add(new(_notes[_next]));
        for (var i = _sounding.Count - 1; i >= 0; i--)
            if (!Add(_sounding[i], stereo))
                _sounding.RemoveAt(i);
        if (_hasRoom)
            _room.Add(_sentLeft, _sentRight, stereo);
        Finish(stereo);
        _at += Block;
    }

    private bool Add(Tone tone, Span<float> stereo)
    {
        var start = Math.Max(0, tone.Start - _at);
        var mono = _mono.AsSpan(start);
        var goesOn = tone.Render(mono);
        var (left, right, send) = (tone.Left, tone.Right, tone.Send);
        for (var i = 0; i < mono.Length; i++)
        {
            var at = start + i;
            var (l, r) = (mono[i] * left, mono[i] * right);
            stereo[at * 2] += l;
            stereo[at * 2 + 1] += r;
            _sentLeft[at] += l * send;
            _sentRight[at] += r * send;
        }
        return goesOn;
    }

    // Frequencies that are too low to be heard are taken out, because they would only shift the whole wave.
    private void Finish(Span<float> stereo)
    {
        const float slow = 20 * MathF.Tau / Mixer.Rate;
        for (var i = 0; i < stereo.Length; i += 2)
        {
            _slowLeft += (stereo[i] - _slowLeft) * slow;
            _slowRight += (stereo[i + 1] - _slowRight) * slow;
            stereo[i] = ThroughWall(ref _wallLeft, (stereo[i] - _slowLeft) * _volume);
            stereo[i + 1] = ThroughWall(ref _wallRight, (stereo[i + 1] - _slowRight) * _volume);
        }
    }

    private float ThroughWall(ref (float First, float Second) heard, float sample)
    {
        heard.First += (sample - heard.First) * _wall;
        return heard.Second += (heard.First - heard.Second) * _wall;
    }
}
