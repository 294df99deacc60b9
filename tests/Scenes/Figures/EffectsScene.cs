/*
 * Build finds the effect templates by listing the resources, so a new one appears without a change
 * here. Each gets a button that plays it again; Play tries this with the star burst, once its
 * first run is over.
 */
namespace Lumora.Scenes;

/// <summary>Every effect that others are made from, above a button that plays it again.</summary>
public sealed class EffectsScene : TestScene
{
    protected override void Build()
    {
        // A single slash keeps out subfolders, and the cut at the first dot turns
        // "Effects/StarBurst.template.json" into the address "Effects/StarBurst".
        string[] effects = [.. Resources.List("Effects").Where(static f => f.Count('/') == 1 && f.EndsWith(".template.json", StringComparison.Ordinal)).Select(static f => f[..f.IndexOf('.')])];
        for (var i = 0; i < effects.Length; i++)
        {
            var name = Path.GetFileName(effects[i]);
            // Two columns, with the rows spread over 28 units in whole steps: 7 effects make 4
            // rows, 7 units apart, so the third effect is at (-4, 4.2).
            var place = new Vector3(i % 2 * 8 - 4, 11.2f - i / 2 * 28 / ((effects.Length + 1) / 2), 0);
            var effect = Show(effects[i], place).Get<ParticleSystem>()!;
            var button = Show("Toolkit/ButtonSmall", place - new Vector3(0, 3.3f, 0));
            button.Name = $"Play {name}";
            button.GetBelow<Text>()!.Value = name;
            button.Get<BaseButton>()!.Click += () => effect.Play();
            // A trail shows only behind something that moves.
            if (name == "MagicTrail")
                Fly(effect.Transform);
        }
    }

    public override async Task Play(Player player)
    {
        // Gives the burst that began with the scene time to end; otherwise the check after the tap
        // would prove nothing.
        await Wait.Seconds(4, Game.Running);
        var stars = Scene.FindAll<ParticleSystem>().First(p => p.Name.StartsWith("StarBurst", StringComparison.Ordinal));
        Expect(!stars.IsRunning(), "the stars have gone");
        await player.Tap("Play StarBurst");
        Expect(stars.IsRunning(), "and come again");
    }

    private static void Fly(Transform thing)
    {
        // Half of each distance is taken off first, so that the path is centred on the effect's
        // place.
        thing.Position -= new Vector3(2.5f, 1.5f, 0);
        thing.MoveXTo(thing.Position.X + 5, 1.3).With(Eases.InOutSine).Loop(-1, LoopKind.Yoyo);
        // Half the time of the sideways move, so the effect rises and falls once per crossing and
        // flies in an arch.
        thing.MoveYTo(thing.Position.Y + 3, 0.65).With(Eases.InOutSine).Loop(-1, LoopKind.Yoyo);
    }
}
