namespace Lumora.Story;

/// <summary>All that one role does during one shot of an episode's staging, such as an intro or an answer.</summary>
public sealed class Act
{
    /// <summary>
    /// One clip that a figure plays during a shot of the staging. With speed 0 it stands still at the second <paramref name="From"/>.
    /// </summary>
    public readonly record struct Step(string? Clip, bool Loop, float Speed = 1, float From = 0, float Mix = 0.2f);

    public Route Route { get; private init; } = new();
    /// <summary>The role's z over time. When another role is named, it is measured from that role's z.</summary>
    public Timeline<(Role? Other, float Z)> Depth { get; private init; } = new(default);
    public Timeline<bool> IsShown { get; private init; } = new(false);
    public Timeline<int> Side { get; private init; } = new(1);
    public Timeline<Sprite?> Picture { get; private init; } = new(null);
    public Glide Turn { get; private init; } = new(default);
    /// <summary>The role's turn about its hips instead of its feet, in degrees.</summary>
    public Glide Roll { get; private init; } = new(default);
    public Glide Scale { get; private init; } = new(Vector4.One);
    public Glide Tint { get; private init; } = new(Vector4.One);
    public Glide Alpha { get; private init; } = new(Vector4.One);
    public List<Motion> Motions { get; private init; } = [];

    // The values from here on go into the clips of a figure's skeleton.
    public Timeline<Step> Body { get; private init; } = new(default);
    public Timeline<string?> Face { get; private init; } = new(null);
    /// <summary>The picture of each slot that the staging changes. An empty name leaves the slot to the clips.</summary>
    public Dictionary<string, Timeline<string?>> Slots { get; private init; } = [];
    public Dictionary<string, Glide> Bends { get; private init; } = [];
    public List<(float Time, string Name)> Events { get; } = [];

    /// <summary>The role's act for the next shot of the staging, which begins as this one ends.</summary>
    public Act Next(float length) => new()
    {
        Route = Route.Next(),
        Depth = new(Depth.Rest),
        IsShown = new(IsShown.Rest),
        Side = new(Side.Rest),
        Picture = new(Picture.Rest),
        Turn = new(Within360(Turn.Rest)),
        Roll = new(Within360(Roll.Rest)),
        Scale = new(Scale.Rest),
        Tint = new(Tint.Rest),
        Alpha = new(Alpha.Rest),
        Motions = [.. Motions.Where(static m => float.IsInfinity(m.End)).Select(m => m with { Start = m.Start - length })],
        Body = new(Body.Rest),
        Face = new(Face.Rest),
        Slots = Slots.ToDictionary(static slot => slot.Key, static slot => new Timeline<string?>(slot.Value.Rest)),
        Bends = Bends.ToDictionary(static bend => bend.Key, static bend => new Glide(bend.Value.Rest)),
    };

    /// <summary>Brings a turn back into one round, so that a figure does not have to turn back after a somersault.</summary>
    private static Vector4 Within360(Vector4 turn) => new(MathF.IEEERemainder(turn.X, 360));
}
