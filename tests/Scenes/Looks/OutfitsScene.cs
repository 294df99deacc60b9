/*
 * Dresses one figure in each outfit and puts them all into the same pose, which a button moves on.
 * Build lines up the figures and starts the first pose. ShowPose sets clip, time and look for the
 * whole list and returns a task that ends when all looks are applied. Play awaits that task before
 * it checks that the outfits' skins have arrived.
 */
using Lumora.Heroine;

namespace Lumora.Scenes;

/// <summary>All outfits side by side, held in the poses that stretch them most. Hair and skin change with each pose.</summary>
public sealed class OutfitsScene : TestScene
{
    private const int Columns = 6;

    /// <summary>
    /// The time is the moment within the clip at which the figures are held.
    /// </summary>
    private static readonly (string Clip, float Time)[] Poses =
    [
        ("Idle", 0), ("Walk", 0), ("Stretch", 1.4f), ("Run", 0.15f), ("Climb", 0.2f), ("Throw", 0.72f), ("Crouch", 0.7f), ("Perch", 0), ("Sit", 0), ("Bow", 1),
    ];

    private readonly List<(SkeletonAnimation Figure, BaseSkinItemData Outfit)> _models = [];
    private int _pose;

    protected override void Build()
    {
        Show("Trials/Looks/Wall", new(0, 0, 10));
        foreach (var (index, outfit) in SkinCategory.Suit.Storage()!.Items.Index())
        {
            // Index 7 is column 1 of row 1: x = -6.7 + 2.6 = -4.1 and y = 5.6 - 4.9 = 0.7.
            var model = Show("Characters/Nola/StoryNolaView", new(-6.7f + index % Columns * 2.6f, 5.6f - index / Columns * 4.9f, 0));
            model.Transform.LocalScale = new(0.255f, 0.255f, 1);
            _models.Add((model.Get<SkeletonAnimation>()!, outfit));
        }
        AddButton("Pose", new(0, -9.95f, -1), () => ShowPose(++_pose).Forget());
        ShowPose(0).Forget();
    }

    public override async Task Play(Player player)
    {
        await player.Tap("Do Pose");
        // The button does not wait for its looks, so the same pose is set once more here to have a
        // task to await.
        await ShowPose(_pose);
        Expect(_models.TrueForAll(model => model.Figure.Skeleton.Data.FindSkin(model.Outfit.Skin) is not null), "every outfit has come");
    }

    private Task ShowPose(int pose) => Task.WhenAll(_models.Select((model, index) =>
    {
        var (clip, time) = Poses[pose % Poses.Length];
        model.Figure.SetAnimation(0, clip, false).SetMix(0).Time = time;
        // Disabled to hold the figure at the time just set.
        model.Figure.Enabled = false;
        var look = new SkinModificationBuilder();
        // Figure 3 in pose 2 takes item 5 % 4 = 1 from a storage of four. The figure's own outfit
        // is put in after this loop, so that it prevails.
        foreach (var storage in SkinStorage.SkinStorages)
            look.Change(storage.Items[(index + pose) % storage.Items.Count]);
        look.Change(model.Outfit);
        return look.ApplyTo(model.Figure);
    }));
}
