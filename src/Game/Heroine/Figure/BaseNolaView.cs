using Velmoran.AssetManagement;

namespace Lumora.Heroine;

/// <summary>
/// Lets Nola's figure react. A reaction's task also ends when another clip takes over, and then the figure does not return to its idle loop.
/// </summary>
public interface INolaAnimator
{
    void Idle();
    Task SuitReaction(bool toIdle);
    Task LumoraReaction(bool toIdle);
    Task HappyReaction(bool toIdle);
}

/// <summary>Nola's figure, wherever she stands. It holds no look: all figures share <see cref="SkinModificationBuilder.Current"/>.</summary>
public abstract class BaseNolaView : Component, INolaAnimator
{
    [Stored] private NolaVfxView _vfxView = null!;

    private SkeletonAnimation? _skeleton;

    /// <summary>Raised when <see cref="SetSkin"/> has finished changing the figure's look.</summary>
    public event Action? SkinSetted;

    public SkeletonAnimation Skeleton => _skeleton != null ? _skeleton : _skeleton = Get<SkeletonAnimation>()!;
    public NolaVfxView VfxView => _vfxView;

    public abstract void Idle();
    public abstract Task SuitReaction(bool toIdle);
    public abstract Task LumoraReaction(bool toIdle);
    public abstract Task HappyReaction(bool toIdle);
    public virtual void OnShow() { }
    public virtual void OnHide() { }

    /// <summary>
    /// Puts a look on the figure, and makes a copy of it the current one. The effects start at once, even when skins have yet to load.
    /// </summary>
    public async Task SetSkin(SkinModificationBuilder skinBuilder, bool useHeadVfx = false, bool useBodyVfx = false, bool useClothVfx = false,
        bool useHeadVfxWithSmiles = false, bool resetBodyVfx = false, ILoadingErrorResolver? errorResolver = null)
    {
        SkinModificationBuilder.Current = skinBuilder.Copy();
        _vfxView.ChangeSkinVfx(useHeadVfx, useBodyVfx, useClothVfx, useHeadVfxWithSmiles, resetBodyVfx);
        await skinBuilder.ApplyTo(Skeleton, errorResolver);
        if (this != null)
            SkinSetted.Raise();
    }

    public Task UpdateSkin(BaseSkinItemData skinData, bool useHeadVfx = false, bool useBodyVfx = false, bool useClothVfx = false)
    {
        SkinModificationBuilder.Current.Change(skinData);
        return ShowCurrent(useHeadVfx, useBodyVfx, useClothVfx);
    }

    public Task UpdateSkin(SkinSetData skinData, bool useHeadVfx = false, bool useBodyVfx = false, bool useClothVfx = false)
    {
        skinData.ApplyTo(SkinModificationBuilder.Current);
        return ShowCurrent(useHeadVfx, useBodyVfx, useClothVfx);
    }

    /// <param name="isAds">Whether the parts were won with a video, which gets the showier effects.</param>
    public void UpdateSkin(BaseSkinItemData[] skins, bool isAds)
    {
        Array.ForEach(skins, SkinModificationBuilder.Current.Change);
        SkinModificationBuilder.Current.ApplyTo(Skeleton).Forget();
        var (head, body) = (skins.Any(static item => item.Category.IsChangingHead()), skins.Any(static item => item.Category.IsChangingBody()));
        _vfxView.ChangeSkinVfx(head && !isAds, body && isAds, useClothVfx: true, head && isAds, resetBodyVfx: false);
    }

    public Task PreloadSkin(SkinModificationBuilder skinBuilder) => skinBuilder.PreloadSkins(Skeleton);

    public TrackEntry PlayAnimation(string animationName, bool loop) => Skeleton.SetAnimation(0, animationName, loop);

    /// <summary>Waits until the clip that plays now has completed or another one has taken over.</summary>
    public Task AwaitForComplete() => Skeleton.State.GetCurrent(0)?.Ended(Alive).DoneWith(Alive) ?? Task.CompletedTask;

    /// <summary>Plays one clip once and then loops another, unless a different clip has taken over.</summary>
    public Task Animation(string animationName, string loop) => PlayOnce(animationName, () => PlayAnimation(loop, true));

    /// <param name="then">Called after the clip, unless another one has taken over.</param>
    protected Task PlayOnce(string clip, Action? then)
    {
        return Play().DoneWith(Alive);

        async Task Play()
        {
            var entry = PlayAnimation(clip, false);
            if (await entry.Ended(Alive) && entry.IsCurrent)
                then?.Invoke();
        }
    }

    private Task ShowCurrent(bool useHeadVfx, bool useBodyVfx, bool useClothVfx)
    {
        _vfxView.ChangeSkinVfx(useHeadVfx, useBodyVfx, useClothVfx, useHeadVfxWithSmiles: false, resetBodyVfx: false);
        return SkinModificationBuilder.Current.ApplyTo(Skeleton);
    }
}
