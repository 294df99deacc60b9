/*
 * Turns a role's act in the present shot into the place, turn, scale and colour of its scene
 * object, once per frame. Cast raises its Take and then calls Perform on each performer, in no
 * order that matters: a role that is held, or measured in depth from another, asks that performer,
 * which first places itself. What they share is the stand and depth kept from the last placing.
 */
namespace Lumora.Story;

/// <summary>The object that plays a role in a scene.</summary>
internal sealed class Performer
{
    private const float HipHeight = 8.5f;

    /// <summary>
    /// The place outside of the picture where hidden figures stand. They have to play their clips on, because the stage waits for these.
    /// </summary>
    private static readonly Vector3 Wings = new(0, -1000, 10);

    /// <summary>Whether the figure's role is hidden at this moment.</summary>
    public static bool IsInTheWings(SkeletonAnimation figure) => figure.Transform.LocalPosition == Wings;

    private readonly Role _role;
    private readonly SceneObject _object;
    private readonly Cast _cast;
    private readonly SkeletonAnimation? _figure;
    private readonly SpriteRenderer? _picture;
    private readonly Func<Spot, Stand> _find;
    /// <summary>
    /// The template's own placing of a piece, to which the stand is added. Other roles start from a
    /// neutral one.
    /// </summary>
    private readonly (Vector3 At, float Turn, Vector3 Scale) _home = (Vector3.Zero, 0, Vector3.One);
    private readonly Dictionary<string, Bone> _bones = [];
    private Stand _stand = new(Vector2.Zero);
    private float _depth;
    private int _take;

    public Performer(Role role, SceneObject thing, Cast cast)
    {
        (_role, _object, _cast) = (role, thing, cast);
        (_figure, _picture) = (thing.Get<SkeletonAnimation>(), thing.Get<SpriteRenderer>());
        // The holder is looked up only when asked for, since Cast may not have made its performer
        // yet.
        _find = spot => cast.PerformerOf(spot.Holder!).StandAt(spot);
        if (role.Piece is not null)
            _home = (thing.Transform.LocalPosition, thing.Transform.LocalAngles.Z, thing.Transform.LocalScale);
    }

    /// <summary>Places the object for the present frame, unless it has been placed already. Whatever holds this role is placed first.</summary>
    public void Perform()
    {
        if (_take == _cast.Take)
            return;
        // Marked before the work begins, so roles that hold each other get the last known stand
        // instead of calling each other forever.
        _take = _cast.Take;
        var time = _cast.Time;
        if (!_cast.Shot.Acts.TryGetValue(_role, out var act))
        {
            Show(false);
            return;
        }
        var (stand, picture) = (StandIn(act, time), act.Picture.At(time));
        foreach (var motion in act.Motions)
            motion.Apply(ref stand, ref picture, time, _cast.Beat);
        var (other, z) = act.Depth.At(time);
        // Stored even when the role is invisible, and after the motions, so that whatever it holds
        // sways and fades with it.
        _stand = stand;
        _depth = z + (other is null ? 0 : _cast.PerformerOf(other).Depth);
        Show(stand.Alpha > 0);
        if (stand.Alpha > 0)
            Put(picture, (Color)act.Tint.At(time) with { A = stand.Alpha });
    }

    private float Depth
    {
        get
        {
            Perform();
            return _depth;
        }
    }

    private Stand StandIn(Act act, float time)
    {
        var stand = act.Route.At(time, _find);
        var roll = act.Roll.At(time).X;
        // Side is still that of the holder here, because the act's own side comes in on the next
        // line. A turn of 30 in a mirrored hand becomes -30.
        stand.Turn += (act.Turn.At(time).X + roll) * stand.Side;
        stand.Scale *= act.Scale.At(time).AsVector2() * new Vector2(act.Side.At(time), 1);
        stand.Alpha *= act.IsShown.At(time) ? act.Alpha.At(time).X : 0;
        // Shifts the feet so that the hips stay put. With size and scale 1, a roll of 180 turns
        // (0, 8.5) into (0, -8.5), so the role moves up by 17.
        var hips = new Vector2(0, HipHeight * _role.Size * stand.Scale.Y);
        stand.At += hips - Stand.Turned(hips, roll);
        return stand;
    }

    private Stand StandAt(Spot spot)
    {
        Perform();
        var bone = spot.Bone is { } name ? BoneOf(name).World : Matrix3x2.Identity;
        var turn = float.RadiansToDegrees(MathF.Atan2(bone.M12, bone.M11));
        // The bone's place is multiplied by the role's size because the stand's scale leaves that
        // out; Put adds it only for the object itself.
        var grip = bone.Translation * _role.Size + Stand.Turned(spot.Grip, turn);
        if (!spot.IsFixed)
            return new(_stand.ToStage(grip) + spot.At);
        var at = _stand.ToStage(grip + Stand.Turned(spot.At, turn + spot.Turn));
        // The sum is brought within half a round before mirroring: 170 + 30 gives -160.
        return new(at, _stand.Turn + MathF.IEEERemainder(turn + spot.Turn, 360) * _stand.Side, _stand.Scale, _stand.Alpha);
    }

    private Bone BoneOf(string name) => _bones.TryGetValue(name, out var bone) ? bone : _bones[name] = _figure!.Skeleton.FindBone(name)!;

    private void Show(bool isShown)
    {
        // A figure is moved away rather than switched off. Showing it needs nothing here, as Put
        // sets its position afterwards.
        if (_role.Piece is not null)
            _object.SetActive(isShown);
        else if (_picture != null)
            _picture.Enabled = isShown;
        else if (!isShown)
            _object.Transform.LocalPosition = Wings;
    }

    private void Put(Sprite? picture, Color color)
    {
        var transform = _object.Transform;
        transform.LocalPosition = _home.At + new Vector3(_stand.At, _depth);
        transform.LocalAngles = new(0, 0, _home.Turn + _stand.Turn);
        transform.LocalScale = _home.Scale * new Vector3(_stand.Scale * _role.Size, 1);
        if (_figure != null)
            _figure.Skeleton.Color = color;
        if (_picture == null)
            return;
        // Without a picture in the act, the renderer keeps the sprite it has.
        _picture.Color = color;
        if (picture != null)
            _picture.Sprite = picture;
    }
}
