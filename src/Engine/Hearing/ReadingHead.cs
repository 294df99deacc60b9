namespace Engine;

/// <summary>Reads a recording while it plays, and keeps the part unpacked that it is in.</summary>
internal sealed class ReadingHead(Recording sound)
{
    private readonly Part _part = new(sound);
    /// <summary>Reads the end of a loop, which still rings on while the next round plays.</summary>
    private Part? _ringing;

    /// <summary>The left and right sample at a place in frames. In a loop, frames count on from round to round.</summary>
    public (float Left, float Right) Read(double frame, bool loop)
    {
        var whole = (long)frame;
        var between = (float)(frame - whole);
        var (left, right) = At(whole, loop);
        if (between == 0)
            return (left, right);
        var (nextLeft, nextRight) = At(whole + 1, loop);
        return (left + (nextLeft - left) * between, right + (nextRight - right) * between);
    }

    private (float Left, float Right) At(long frame, bool loop)
    {
        if (frame < sound.Frames || !loop)
            return _part.At(frame);
        var (left, right) = _part.At(frame % sound.Frames);
        var (ringingLeft, ringingRight) = (_ringing ??= new(sound)).At(frame % sound.Frames + sound.Frames);
        return (left + ringingLeft, right + ringingRight);
    }

    private sealed class Part(Recording sound)
    {
        private readonly short[] _samples = new short[SamplePacking.Frames * 2];
        private long _block = -1;

        public (float Left, float Right) At(long frame)
        {
            const float scale = 1 / 32767f;
            var block = frame / SamplePacking.Frames;
            if (block != _block)
                sound.Unpack(_block = block, _samples);
            var at = (int)(frame % SamplePacking.Frames) * 2;
            return (_samples[at] * scale, _samples[at + 1] * scale);
        }
    }
}
