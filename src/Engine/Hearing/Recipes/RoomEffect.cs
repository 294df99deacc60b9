namespace Engine;

/// <summary>Adds echoes from side to side, and the many small ones of a room.</summary>
internal sealed class RoomEffect
{
    // The lengths of the echoes in samples. They have no common factors, so that the echoes never fall together.
    private static readonly int[] Walls = [1213, 1291, 1399, 1483, 1549, 1627];
    private static readonly int[] Corners = [607, 241];
    private const int BetweenEars = 25;

    private readonly Side _left, _right;
    private readonly float[] _echoLeft, _echoRight;
    private readonly float _back, _volume;
    private int _echo;

    public RoomEffect(RoomRecipe recipe, double secondsPerBeat)
    {
        (_left, _right) = (new(recipe, 0), new(recipe, BetweenEars));
        (_back, _volume) = (recipe.Back, recipe.Volume);
        var echo = (int)(recipe.Echo * secondsPerBeat * Mixer.Rate);
        (_echoLeft, _echoRight) = (new float[echo], new float[echo]);
    }

    /// <summary>Adds the echoes of the sound that was sent into the room, each side by itself.</summary>
    public void Add(Span<float> left, Span<float> right, Span<float> stereo)
    {
        if (_echoLeft.Length > 0)
            AddEchoes(left, right, stereo);
        _left.Add(left, stereo, _volume);
        _right.Add(right, stereo[1..], _volume);
    }

    // What came from the left answers from the right, and goes into the room as well.
    private void AddEchoes(Span<float> left, Span<float> right, Span<float> stereo)
    {
        for (var i = 0; i < left.Length; i++)
        {
            var (fromLeft, fromRight) = (_echoLeft[_echo], _echoRight[_echo]);
            _echoLeft[_echo] = right[i] * 0.6f + fromRight * _back;
            _echoRight[_echo] = left[i] * 0.6f + fromLeft * _back;
            stereo[i * 2] += fromLeft * _volume;
            stereo[i * 2 + 1] += fromRight * _volume;
            left[i] += fromLeft;
            right[i] += fromRight;
            _echo = _echo + 1 == _echoLeft.Length ? 0 : _echo + 1;
        }
    }

    private sealed class Side(RoomRecipe recipe, int apart)
    {
        private readonly Line[] _walls = [.. Walls.Select(w => new Line(w + apart, MathF.Pow(0.001f, w / (recipe.Ring * Mixer.Rate))))];
        private readonly Line[] _corners = [.. Corners.Select(c => new Line(c + apart, 0.5f))];
        private readonly float[] _sum = new float[Synth.Block];

        public void Add(ReadOnlySpan<float> sent, Span<float> stereo, float volume)
        {
            _sum.AsSpan().Clear();
            foreach (var wall in _walls)
                wall.Reflect(sent, _sum, recipe.Damp);
            foreach (var corner in _corners)
                corner.Scatter(_sum);
            for (var i = 0; i < sent.Length; i++)
                stereo[i * 2] += _sum[i] * volume * 0.2f;
        }
    }

    private sealed class Line(int length, float keep)
    {
        private readonly float[] _cells = new float[length];
        private int _at;
        private float _dark;

        public void Reflect(ReadOnlySpan<float> input, Span<float> sum, float damp)
        {
            var (cells, at, dark) = (_cells, _at, _dark);
            for (var i = 0; i < input.Length; i++)
            {
                var cell = cells[at];
                sum[i] += cell;
                dark = MathF.FusedMultiplyAdd(dark, damp, cell * (1 - damp));
                cells[at] = input[i] + dark * keep;
                at = at + 1 == cells.Length ? 0 : at + 1;
            }
            (_at, _dark) = (at, dark);
        }

        // Blurs single echoes without colouring them.
        public void Scatter(Span<float> samples)
        {
            var (cells, at) = (_cells, _at);
            foreach (ref var sample in samples)
            {
                var before = cells[at];
                cells[at] = sample + before * keep;
                sample = before - cells[at] * keep;
                at = at + 1 == cells.Length ? 0 : at + 1;
            }
            _at = at;
        }
    }
}

internal sealed class RoomRecipe
{
    /// <summary>The seconds until an echo has faded to a thousandth.</summary>
    public float Ring = 0.4f;
    public float Damp = 0.4f;
    public float Volume = 1;
    /// <summary>The beats between two echoes from side to side. 0 is without them.</summary>
    public float Echo;
    public float Back = 0.35f;

    public double Rest(double secondsPerBeat) =>
        Math.Max(Ring * 0.8, Echo == 0 ? 0 : Echo * secondsPerBeat * (1 + Math.Log(0.01) / Math.Log(Math.Clamp(Back, 0.01, 0.9))));
}
