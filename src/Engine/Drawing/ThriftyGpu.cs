using System.Numerics;

namespace Engine;

/// <summary>
/// Passes a frame's commands on to the GPU only if they differ from those of the frame before. As long as they repeat, it holds them back, and the
/// first that differs sends them all. A frame that only repeats is never drawn, and the window keeps its picture.
/// </summary>
internal sealed class ThriftyGpu(IGpu gpu) : IGpu
{
    /// <summary>A command of a frame: to draw a camera's list in one of its versions or, without a list, a full-screen pass.</summary>
    private readonly record struct Command(int Target, PixelArea Area)
    {
        public DrawList? List { get; init; }
        public int Version { get; init; }
        public Matrix4x4 View { get; init; }
        public Color? Background { get; init; }
        public int From { get; init; }
        public Vector2 Size { get; init; }
        public Shader? Shader { get; init; }
        public int Pass { get; init; }
        public Blend? Blend { get; init; }
        public bool HasProperties { get; init; }
    }

    /// <summary>The commands of this frame so far, followed by the rest of the last frame's.</summary>
    private readonly List<Command> _commands = [];
    /// <summary>The properties of each command. They are copies, because a material changes between its passes.</summary>
    private readonly List<MaterialProperties> _properties = [];
    private int _count;
    private bool _isInFrame, _isHolding, _isStale = true;
    private PixelArea _window;

    /// <summary>Whether the last frame reached the GPU, so that there is something new to show.</summary>
    public bool HasDrawn { get; private set; }
    int IGpu.DrawCalls => gpu.DrawCalls;

    /// <summary>Makes sure that the next frame is drawn whatever it holds, because the window has lost its picture.</summary>
    public void DrawAgain() => _isStale = true;

    public void SkipFrame() => (HasDrawn, _isStale) = (false, true);

    public void BeginFrame()
    {
        (_count, _isInFrame, _isHolding, HasDrawn) = (0, true, true, false);
        if (_isStale || _window != Screen.Frame)
            Send();
        (_isStale, _window) = (false, Screen.Frame);
    }

    public void EndFrame()
    {
        if (_count < _commands.Count)
            Send();
        _commands.RemoveRange(_count, _commands.Count - _count);
        _isInFrame = false;
    }

    public void Draw(DrawList list, in Matrix4x4 view, int target, PixelArea area, Color? background)
    {
        var isMoving = false;
        foreach (ref readonly var batch in list.Batches)
            isMoving |= batch.Shader.UsesTime;
        if (!Holds(new(target, area) { List = list, Version = list.Version, View = view, Background = background }, null, isMoving))
            gpu.Draw(list, view, target, area, background);
    }

    public void Pass(int from, Vector2 size, int target, PixelArea area, Shader? shader, int pass, MaterialProperties? properties, Blend? blend)
    {
        Command command = new(target, area) { From = from, Size = size, Shader = shader, Pass = pass, Blend = blend, HasProperties = properties is not null };
        if (!Holds(command, properties, shader is { UsesTime: true }))
            gpu.Pass(from, size, target, area, shader, pass, properties, blend);
    }

    public void Read(int texture, PixelArea area, Span<byte> pixels)
    {
        Send();
        gpu.Read(texture, area, pixels);
    }

    public int MakeTexture(int width, int height, TextureKind kind, bool repeats)
    {
        Change();
        return gpu.MakeTexture(width, height, kind, repeats);
    }

    public void Write(int texture, int level, PixelArea area, ReadOnlySpan<byte> pixels, int rowLength)
    {
        Change();
        gpu.Write(texture, level, area, pixels, rowLength);
    }

    public void MakeLevels(int texture) => gpu.MakeLevels(texture);

    public void Copy(int from, int to, PixelArea area)
    {
        Change();
        gpu.Copy(from, to, area);
    }

    public void FreeTexture(int texture) => gpu.FreeTexture(texture);

    /// <summary>Does nothing, because the GPU belongs to the host.</summary>
    public void Dispose() { }

    private bool Holds(in Command command, MaterialProperties? properties, bool isMoving)
    {
        if (!_isInFrame)
        {
            _isStale = true;
            return false;
        }
        if (_count == _properties.Count)
            _properties.Add(new());
        if (isMoving || _count == _commands.Count || _commands[_count] != command || properties?.Joins(_properties[_count]) == false)
            Send();
        if (_count == _commands.Count)
            _commands.Add(command);
        _commands[_count] = command;
        if (properties is not null)
            _properties[_count].CopyFrom(properties);
        _count++;
        return _isHolding;
    }

    private void Change()
    {
        if (_isInFrame)
            Send();
        else
            _isStale = true;
    }

    private void Send()
    {
        if (!_isHolding)
            return;
        (_isHolding, HasDrawn) = (false, true);
        gpu.BeginFrame();
        for (var i = 0; i < _count; i++)
        {
            var held = _commands[i];
            if (held.List is { } list)
                gpu.Draw(list, held.View, held.Target, held.Area, held.Background);
            else
                gpu.Pass(held.From, held.Size, held.Target, held.Area, held.Shader, held.Pass, held.HasProperties ? _properties[i] : null, held.Blend);
        }
    }
}
