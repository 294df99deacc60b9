using Lumora.Story;

namespace Lumora.Scenes;

/// <summary>Finds faces of an episode that the page of the choices hides. The view is 16 units wide, with its middle at 0.</summary>
public sealed class Framing(BaseEpisodeScene scene)
{
    private const float Width = 16, CardsAfterVerdict = 1, LongestPassing = 1;

    // Disguises in which Nola's face does not show, though she looks out of them.
    private static readonly string[] Disguises = ["CocoonZip", "Snowman"];

    // Brow, cheeks and mouth, from the point between the eyes.
    private static readonly Vector2[] Face = [new(0, 0.6f), new(-0.7f, -0.1f), new(0.7f, -0.1f), new(0, -0.7f)];

    private readonly ChoicesPage _page = Resources.Load<ChoicesPage>("UI/Page/ChoicesPage")!;
    private readonly Cast _cast = scene.Get<Cast>()!;
    private readonly Dictionary<string, (SkeletonAnimation Figure, Bone Eyes)> _faces = scene.GroupAnimations!.Animations
        .Select(static figure => (Figure: figure.Skeleton, Eyes: figure.Skeleton.Skeleton.FindBone("face") ?? figure.Skeleton.Skeleton.FindBone("features")))
        .Where(static figure => figure.Eyes is not null)
        .ToDictionary(static figure => figure.Figure.Name, static figure => (figure.Figure, figure.Eyes!));
    private readonly Dictionary<(string Name, int Height), (float Until, float Seconds)> _behindTheBar = [];
    private readonly Dictionary<int, string[]> _atTheEnd = [];
    private Shot? _shot;

    public static Rect View => Rect.Around(Vector2.Zero, new Vector2(Width, Width * Screen.Height / Screen.Width));

    /// <summary>The place of the progress bar. It appears with the first question, and stays.</summary>
    public IEnumerable<Rect> ProgressBar
    {
        get
        {
            if (_cast.Shot.Name is Shot.Start or "Suit" || _cast.Shot.Name == "Intro1" && !IsAsked)
                return [];
            var (slide, scale) = (_page.Progress.Transform.Parent!, _page.AllBelow<LowScreenScale>()[0].Scale);
            return [Rect.Around(new(0, View.MaxY + slide.LocalPosition.Y * scale), _page.Progress.Get<Image>()!.Size * scale)];
        }
    }

    /// <summary>The places of the answers' cards. They appear after an intro, and leave after the verdict.</summary>
    public IEnumerable<Rect> Cards => !IsAsked ? []
        : _page.ChoicesPanel.Items.Select(static card => Rect.Around(new Vector2(0, View.Y) + card.Transform.LocalPosition.AsVector2(), card.AllBelow<Image>()[0].Size));

    /// <summary>The figures that were hidden in the shot that has just ended, and what is wrong with its last picture.</summary>
    public IEnumerable<string> Faults =>
    [
        .. _behindTheBar.Where(static face => face.Value.Seconds > LongestPassing)
            .Select(static face => $"{face.Key.Name} is behind the progress bar for {face.Value.Seconds:0.0} seconds, until {face.Value.Until:0.0}{On(face.Key.Height)}"),
        .. _atTheEnd.SelectMany(static end => end.Value.Select(fault => fault + On(end.Key))),
    ];

    private IEnumerable<string> FaultsOfThePicture =>
    [
        .. IsIntro ? FacesBehind(Cards).Select(static name => $"{name} is behind the cards when they come") : [],
        .. IsIntro || _cast.Staging!.FindShot(_cast.Shot.Name + Shot.Reaction) is not null || IsNolaSeen ? [] : (string[])["the last picture is without Nola"],
    ];

    private bool IsNolaSeen => FaceOf(Staging.Nola).All(View.Contains) || _cast.Shot.Acts.Any(static act => Disguises.Contains(act.Key.Name) && act.Value.IsShown.Rest);
    private bool IsIntro => _cast.Shot.Name[0] is 'I' or 'S';
    private bool IsAsked => IsIntro
        ? _cast.Time >= _cast.Shot.Length
        : _cast.Time < _cast.Shot.Acts.Values.SelectMany(static act => act.Events).FirstOrDefault(static e => e.Name == BaseSkeletonStageAnimation.ReactionEvent).Time + CardsAfterVerdict;

    /// <summary>Checks each frame from now on.</summary>
    /// <param name="heights">If given, the screen is as high as each of them in turn, for one frame.</param>
    public async Task Watch(params int[] heights)
    {
        for (var frame = 0; ; frame++)
        {
            await Wait.NextFrame(Game.Running);
            if (_shot != _cast.Shot)
            {
                _behindTheBar.Clear();
                _atTheEnd.Clear();
            }
            _shot = _cast.Shot;
            if (_cast.Time >= _cast.Shot.Length)
                _atTheEnd[Screen.Height] = [.. FaultsOfThePicture];
            foreach (var name in FacesBehind(ProgressBar))
                _behindTheBar[(name, Screen.Height)] = (_cast.Time, _behindTheBar.GetValueOrDefault((name, Screen.Height)).Seconds + Clock.Delta * Math.Max(1, heights.Length));
            if (heights is [_, ..])
                Player.Resize(Screen.Width, heights[frame % heights.Length]);
        }
    }

    private static string On(int height) => $", on a screen of {Screen.Width} × {height}";

    private IEnumerable<string> FacesBehind(IEnumerable<Rect> covers) => _faces.Keys.Where(name => FaceOf(name).Any(point => covers.Any(cover => cover.Contains(point))));

    private IEnumerable<Vector2> FaceOf(string name)
    {
        var ((figure, eyes), view) = (_faces[name], scene.CameraController.Camera!.Rect);
        return Face.Select(point => (figure.Transform.ToWorld(new(Vector2.Transform(point, eyes.World), 0)).AsVector2() - view.Center) * Width / view.Width);
    }
}
