namespace Lumora.Playthrough;

/// <summary>Tells when a card, a list or a whole view blinks: several of its pictures are gone for up to three frames, and then there as before. Which
/// object shows a picture does not matter. House and episodes are left out, where things come and go on purpose.</summary>
public sealed class Blinks
{
    private const int Several = 3, LongestBlink = 3, Before = 6;
    /// <summary>The longest frame in which a blink is one to the eye, in seconds.</summary>
    private const double LongestFrame = 0.05;
    /// <summary>How far a picture may move and still count as there, in units. Buttons shrink under a finger.</summary>
    private const float Nearby = 1;

    private readonly record struct Shown(string? Picture, Vector2 Place);

    /// <summary>What the last frames have shown, the present one first.</summary>
    private readonly List<List<Shown>> _frames = [];

    /// <summary>Compares the frame with the last ones. Called after each frame.</summary>
    public void Look()
    {
        if (Clock.RealDelta > LongestFrame || Fade.Overlay != null)
        {
            _frames.Clear();
            return;
        }
        _frames.Insert(0, [.. Scene.FindAll<Image>().Where(static image => image.Object.Layer != LayerHelper.Interactive && image.MeshRenderer.IsVisible && image.Color.A > 0)
            .Select(static image => new Shown(image.Sprite?.Name, Round(image.Transform.Position)))]);
        if (_frames.Count < 2 + LongestBlink + Before)
            return;
        // A popup that bounces passes its old place for one frame, so what has come back must stand there for two.
        if (_frames[1].Count >= _frames[2].Count + Several && _frames[0].Where(HasBlinked).ToList() is { Count: >= Several } back)
            Console.WriteLine($"{Clock.UtcNow:MM-dd HH:mm:ss.f}  {string.Join(", ", back.Select(static thing => thing.Picture).Distinct())} blinked. {SensiblePlayer.OnScreen}");
        _frames.RemoveAt(_frames.Count - 1);
    }

    private bool HasBlinked(Shown thing)
    {
        var gone = _frames.Skip(2).TakeWhile(frame => !frame.Exists(other => other.Picture == thing.Picture && Vector2.Distance(other.Place, thing.Place) < Nearby)).Count();
        return gone is > 0 and <= LongestBlink && _frames[1].Contains(thing) && _frames.Skip(2 + gone).Take(Before).All(frame => frame.Contains(thing));
    }

    private static Vector2 Round(Vector3 place) => new(MathF.Round(place.X, 1), MathF.Round(place.Y, 1));
}
