using Lumora.Heroine;

namespace Lumora.Scenes;

/// <summary>Nola at home: she breathes and blinks, waves, plays her clips one by one and changes hair and outfit.</summary>
public sealed class NolaScene : TestScene
{
    private NolaView _nola = null!;
    private int _clip, _hair, _outfit;

    protected override void Build()
    {
        Scene.Load("Trials/Nola/Home");
        SkinManager.InitFirstSession();
        _nola = Scene.FindFirst<NolaView>()!;
        var clips = _nola.Skeleton.Skeleton.Data.Clips;
        OnClick("Wave", () => _nola.Greeting().Forget());
        OnClick("Clips", () => _nola.Animation(clips[++_clip % clips.Count].Name, "Idle").Forget());
        OnClick("Hair", () => Change(SkinCategory.Hair, ++_hair));
        OnClick("Outfit", () => Change(SkinCategory.Suit, ++_outfit));
    }

    public override async Task Play(Player player)
    {
        var height = _nola.Skeleton.Bounds.Max.Y;
        await player.Tap("Hair");
        Expect(_nola.Skeleton.Bounds.Max.Y > height + 0.3f, "the bun stands above Nola's head");
        await player.Tap("Outfit");
        await player.Tap("Wave");
        await Wait.Seconds(3, Game.Running);
        Expect(_nola.Skeleton.State.GetCurrent(0)!.Loop, "Nola rests after waving");
    }

    /// <summary>Changes one part of Nola's look. Every other time it counts as won by a video.</summary>
    private void Change(SkinCategory category, int turn)
    {
        var items = category.Storage()!.Items;
        _nola.UpdateSkin([items[turn % items.Count]], isAds: turn % 2 == 0);
    }
}
