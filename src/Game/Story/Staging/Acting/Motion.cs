namespace Lumora.Story;

public enum MotionKind { Sway, Bob, Shake, Pulse, Orbit, Drift, Spin, Flap, Pop, Vanish, Puff, Squash, Fly }

/// <summary>A movement that a role makes on top of standing where it is, such as swaying.</summary>
/// <param name="End">The second of the shot at which the motion ends. Infinite for one that goes on in the next shots.</param>
/// <param name="Size">The size of the motion, whose meaning depends on the kind.</param>
/// <param name="Period">The seconds of one round.</param>
public readonly record struct Motion(MotionKind Kind, float Start, float End, Vector3 Size = default, float Period = 1, Sprite? Picture = null)
{
    private const float FadeTime = 0.15f;

    /// <summary>Adds the motion to how a role stands, and may change its picture.</summary>
    /// <param name="time">The seconds since the shot began.</param>
    /// <param name="beat">The seconds of lasting motions, which go on from one shot into the next so that nothing jerks between them.</param>
    public void Apply(ref Stand stand, ref Sprite? picture, float time, float beat)
    {
        if (time < Start || time >= End)
            return;
        var (since, share) = (time - Start, (time - Start) / (End - Start));
        var strength = Math.Min(1, Math.Min(since, End - time) / FadeTime);
        var (sin, cos) = MathF.SinCos(beat / Period * MathF.Tau);
        var size = Size.AsVector2();
        switch (Kind)
        {
            case MotionKind.Sway: stand.Turn += size.X * sin * strength; break;
            case MotionKind.Bob: stand.At += new Vector2(0, size.X * sin * strength); break;
            case MotionKind.Shake: stand.At += new Vector2(MathF.Sin(beat * 71), MathF.Sin(beat * 53)) * size.X * strength; break;
            case MotionKind.Pulse: stand.Scale *= 1 + size.X * sin * strength; break;
            case MotionKind.Orbit: stand.At += size * Stand.Turned(new(cos, sin), Size.Z) * strength; break;
            case MotionKind.Drift: stand.At += size * (beat / Period % 1); break;
            case MotionKind.Spin: stand.Turn += size.X * since; break;
            case MotionKind.Flap: picture = sin < 0 ? Picture : picture; break;
            case MotionKind.Pop: stand.Scale *= Eases.OutBack(share); break;
            case MotionKind.Vanish: stand.Scale *= 1 - Eases.InBack(share); break;
            case MotionKind.Puff:
                stand.Scale *= float.Lerp(0.4f, 1.6f, Eases.OutCubic(share));
                stand.Alpha *= 1 - Eases.InCubic(share);
                break;
            case MotionKind.Squash:
                var squash = size.X * MathF.Sin(share * 3 * MathF.PI) * (1 - share) * (1 - share) * 1.5f;
                stand.Scale *= new Vector2(1 + squash, 1 - squash);
                break;
            case MotionKind.Fly:
                stand.At += size * Eases.OutQuad(share) - new Vector2(0, Size.Z * share * share);
                stand.Scale *= Math.Min(1, 0.4f + share * 6);
                stand.Alpha *= Math.Min(1, (1 - share) * 4);
                break;
        }
    }
}
