namespace Lumora.Scenes;

/// <summary>The heroine at home: she breathes and blinks, waves, plays her clips one by one and changes hair and outfit.</summary>
public sealed class NolaScene : TestScene
{
    private const string Hairstyles = "Head/Hairstyles/", Costumes = "Costumes/";

    private SkeletonAnimation _nola = null!;
    private string _hair = Hairstyles + "Long", _outfit = Costumes + "Blouse";
    private int _clip;

    private SkeletonData Data => _nola.Skeleton.Data;

    protected override void Build()
    {
        Scene.Load("Trials/Nola/Home");
        _nola = Scene.FindFirst<SkeletonAnimation>()!;
        OnClick("Wave", () => Do("Wave"));
        OnClick("Clips", () => Do(Data.Clips[++_clip % Data.Clips.Count].Name));
        OnClick("Hair", () => Change(ref _hair, Hairstyles));
        OnClick("Outfit", () => Change(ref _outfit, Costumes));
    }

    public override async Task Play(Player player)
    {
        var height = _nola.Bounds.Max.Y;
        for (var i = 0; i < Data.Skins.Count && _hair != Hairstyles + "Bun"; i++)
            await player.Tap("Hair");
        Expect(_nola.Bounds.Max.Y > height + 0.3f, "the bun stands above her head");
        await player.Tap("Outfit");
        await player.Tap("Wave");
        await Wait.Seconds(3, Game.Running);
        Expect(_nola.State.GetCurrent(0)!.Clip.Name == "Idle", "she rests after waving");
    }

    private void Do(string clip)
    {
        _nola.SetAnimation(0, clip, false);
        _nola.State.AddAnimation(0, "Idle", true);
    }

    private void Change(ref string worn, string folder)
    {
        var skins = Data.Skins.Select(s => s.Name).Where(name => name.StartsWith(folder, StringComparison.Ordinal)).ToList();
        worn = skins[(skins.IndexOf(worn) + 1) % skins.Count];
        _nola.Wear(_hair, "Head/Lumora/Fresh", "Head/Noses/Small", _outfit);
        var sparkle = Resources.Load<SceneObject>("Effects/StarBurst")!.Copy(_nola.Object);
        sparkle.SetLayer(_nola.Object.Layer, withChildren: true);
        // From behind her head, so that they do not cover the new look.
        sparkle.Transform.LocalPosition = new(0, 15, 1);
        sparkle.Transform.LocalScale = new(1.7f, 1.7f, 1);
        sparkle.Add<GoesWhenOver>();
    }
}
