namespace Lumora.House;

public enum FurnitureAnimationType { None = 0, Soft = 1, Solid = 2, Hanging = 3, Change = 4 }

/// <summary>An invisible skeleton that lets a piece of furniture bounce once in its place. Meanwhile it is the parent of the furniture.</summary>
public sealed class FurnitureChangeAnimation : Element, IRecyclable
{
    private static readonly Dictionary<Transform, FurnitureChangeAnimation> ActiveAnimations = [];
    /// <summary>The number of clips played so far, by which the clips of each list take turns.</summary>
    private static int _tempCounter;

    [Stored] private SkeletonAnimation _skeleton = null!;
    [Stored] private Transform _container = null!;
    [Stored] private string[] _changeAnimations = [], _softAnimations = [], _solidAnimations = [], _hangingAnimations = [];

    private Transform? _spriteTransform;
    private TransformData _home;

    public static Task Change(SceneObject furniture, FurnitureAnimationType type) =>
        Setup(furniture, type == FurnitureAnimationType.None ? type : FurnitureAnimationType.Change);

    /// <summary>
    /// Plays one bounce of a piece of furniture. The task also ends when a newer bounce takes the furniture over or its room is destroyed.
    /// </summary>
    public static Task Setup(SceneObject furniture, FurnitureAnimationType type) =>
        type != FurnitureAnimationType.None && Recycler.Get<FurnitureChangeAnimation>() is { Alive: var use } rig
            ? rig.Animate(furniture, type, use).DoneWith(use)
            : Task.CompletedTask;

    protected override void OnDestroy() => LetGo();

    private async Task Animate(SceneObject furniture, FurnitureAnimationType type, CancellationToken use)
    {
        ActiveAnimations.GetValueOrDefault(furniture.Transform)?.Cancel();
        ActiveAnimations[_spriteTransform = furniture.Transform] = this;
        _home = furniture.Transform.GetLocalTransformData();
        Object.SetParent(furniture.Parent, keepWorld: false);
        (LocalPosition, Scale) = (Vector3.Zero, Vector3.One);
        furniture.SetParent(_container.Object, keepWorld: false);
        var clip = _skeleton.SetAnimation(0, NextClip(type), false).SetMix(0);
        _skeleton.Update(0);
        await clip.Ended(use);
        Cancel();
    }

    private void Cancel()
    {
        if (LetGo() is { } furniture && furniture != null)
            furniture.SetLocalTransformData(_home);
        // The data name the furniture's parent, and a rig that waits would keep a room in memory that is gone.
        _home = default;
        Recycler.Release(this);
    }

    private Transform? LetGo()
    {
        var furniture = _spriteTransform;
        _spriteTransform = null;
        if (furniture is not null)
            ActiveAnimations.Remove(furniture);
        return furniture;
    }

    private string NextClip(FurnitureAnimationType type)
    {
        var names = type switch
        {
            FurnitureAnimationType.Soft => _softAnimations,
            FurnitureAnimationType.Solid => _solidAnimations,
            FurnitureAnimationType.Hanging => _hangingAnimations,
            _ => _changeAnimations,
        };
        return names[_tempCounter++ % names.Length];
    }
}
