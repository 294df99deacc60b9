using System.Numerics;

namespace Velmoran.UI;

/// <summary>The pointer and every control under it.</summary>
public readonly record struct RawInputData(IControl[] Controls, InputPoint Point)
{
    public RawInputData(InputPoint point) : this([], point) { }
}

/// <summary>The pointer as one control sees it. The control is null while the pointer is not over it.</summary>
public readonly record struct InputData(IControl? Control, InputPoint Point);

/// <summary>The mouse and how far its wheel has turned.</summary>
public readonly record struct InputHover(InputPoint InputPoint, Vector2 ScrollDelta);

public readonly record struct RawHoverInputData(IControl[] Controls, InputHover InputHover);
