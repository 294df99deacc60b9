namespace Lumora.Scenes;

/// <summary>The heroine at home: she breathes and blinks, waves, looks around and changes her hair and eyes.</summary>
public sealed class NolaScene : TestScene
{
    private SkeletonAnimation _nola = null!;
    private string _hair = "Hair/Long", _eyes = "Eyes/Green";

    protected override void Build()
    {
        Scene.Load("Trials/Nola/Home");
        _nola = Scene.FindFirst<SkeletonAnimation>()!;
        OnClick("Wave", () => Do("Wave"));
        OnClick("Look", () => Do("LookAround"));
        OnClick("Hair", () => Change(ref _hair, "Hair/Long", "Hair/Bun"));
        OnClick("Eyes", () => Change(ref _eyes, "Eyes/Green", "Eyes/Brown"));
    }

    public override async Task Play(Player player)
    {
        var height = _nola.Bounds.Max.Y;
        await player.Tap("Hair");
        Expect(_nola.Bounds.Max.Y > height + 0.3f, "the bun stands above her head");
        await player.Tap("Eyes");
        await player.Tap("Wave");
        await Wait.Seconds(3, Game.Running);
        Expect(_nola.State.GetCurrent(0)!.Clip.Name == "Idle", "she rests after waving");
    }

    private void Do(string clip)
    {
        _nola.SetAnimation(0, clip, false);
        _nola.State.AddAnimation(0, "Idle", true);
    }

    private void Change(ref string worn, string one, string other)
    {
        worn = worn == one ? other : one;
        _nola.Wear(_hair, _eyes, "Brows/Soft", "Nose/Small", "Lips/Smile", "Suit/Blouse");
        var sparkle = Resources.Load<SceneObject>("Effects/StarBurst")!.Copy(_nola.Object);
        sparkle.SetLayer(_nola.Object.Layer, withChildren: true);
        // From behind her head, so that they do not cover the new look.
        sparkle.Transform.LocalPosition = new(0, 19.5f, 1);
        sparkle.Transform.LocalScale = new(2.2f, 2.2f, 1);
        sparkle.Add<GoesWhenOver>();
    }
}
