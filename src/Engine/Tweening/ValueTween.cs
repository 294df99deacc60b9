/*
 * Moves a value of some type from a start to an end through a getter and a setter. The base class
 * keeps the time: it has the start read once, on the first step after the delay, and then asks for
 * the value at a place in the loop. A rewind keeps the start that was read. The arithmetic comes
 * from the struct given as TMath, so the same steps serve numbers, vectors and colours.
 */
using System.Numerics;

namespace Engine;

/// <param name="aim">Works the end out from the start value, in place of a fixed end.</param>
internal sealed class ValueTween<T, TMath>(Func<T> get, Action<T> set, T end, double seconds, Func<T, T>? aim = null) : Tween(seconds)
    where T : struct
    where TMath : ITweenMath<T>
{
    private T _from, _to;
    private T? _shift;
    private bool _mustReadShift;

    private protected override void ReadStart()
    {
        _from = get();
        _to = aim is null ? end : aim(_from);
    }

    private protected override double Distance => TMath.Length(TMath.Add(_to, _from, -1));

    /// <summary>
    /// Full loops of an incremental tween add to the eased share: from 0 to 10, two loops and a
    /// share of 0.5 give 2.5, and so 25.
    /// </summary>
    private protected override void Apply(long at, bool back)
    {
        // This must come before the setter, while the getter still gives what the last loop left.
        // If the start was 0 and 15 is found, an end of 10 becomes 25.
        if (_mustReadShift)
        {
            _mustReadShift = false;
            _shift = TMath.Add(get(), _from, -1);
            ShiftBy(1);
        }
        set(TMath.Mix(_from, _to, FullLoops + (double)Eased(at)));
    }

    // The value that one loop of the sequence adds is known only when this member's turn comes for the second time.
    internal override void Shift(bool back)
    {
        base.Shift(back);
        if (!HasStarted)
            return;
        // Going back before the shift was read only drops the reading, because the ends have not
        // moved yet.
        if (_shift is not null)
            ShiftBy(back ? -1 : 1);
        else
            _mustReadShift = !back;
    }

    private void ShiftBy(int loops) =>
        (_from, _to) = (TMath.Add(_from, _shift!.Value, loops), TMath.Add(_to, _shift.Value, loops));
}

internal interface ITweenMath<T>
{
    /// <summary>Mixes two values. It gives exactly b at 1, and goes on in the same way beyond it.</summary>
    static abstract T Mix(T a, T b, double t);
    /// <summary>
    /// With -1 as times it subtracts, which gives distances and shifts.
    /// </summary>
    static abstract T Add(T a, T b, int times);
    static abstract double Length(T way);
}

internal readonly struct FloatMath : ITweenMath<float>
{
    public static float Mix(float a, float b, double t) => (float)(a + ((double)b - a) * t);
    public static float Add(float a, float b, int times) => a + b * times;
    public static double Length(float way) => Math.Abs(way);
}

internal readonly struct DoubleMath : ITweenMath<double>
{
    public static double Mix(double a, double b, double t) => a + (b - a) * t;
    public static double Add(double a, double b, int times) => a + b * times;
    public static double Length(double way) => Math.Abs(way);
}

internal readonly struct Vector2Math : ITweenMath<Vector2>
{
    /// <summary>
    /// Rounding can make a + (b - a) miss b, so 1 is handled apart.
    /// </summary>
    public static Vector2 Mix(Vector2 a, Vector2 b, double t) => t == 1 ? b : a + (b - a) * (float)t;
    public static Vector2 Add(Vector2 a, Vector2 b, int times) => a + b * times;
    public static double Length(Vector2 way) => way.Length();
}

internal readonly struct Vector3Math : ITweenMath<Vector3>
{
    public static Vector3 Mix(Vector3 a, Vector3 b, double t) => t == 1 ? b : a + (b - a) * (float)t;
    public static Vector3 Add(Vector3 a, Vector3 b, int times) => a + b * times;
    public static double Length(Vector3 way) => way.Length();
}

internal readonly struct ColorMath : ITweenMath<Color>
{
    public static Color Mix(Color a, Color b, double t) => t == 1 ? b : Color.Mix(a, b, (float)t);
    /// <summary>
    /// Nothing is clamped, so a difference can keep negative channels.
    /// </summary>
    public static Color Add(Color a, Color b, int times) => (Vector4)a + (Vector4)b * times;
    public static double Length(Color way) => ((Vector4)way).Length();
}
