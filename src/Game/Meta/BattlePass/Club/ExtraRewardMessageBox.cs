/*
 * Shows the sprite handed over in its Param until the play button or the end of the season closes
 * the box. Opening subscribes to the season's end and starts the effects, and closing undoes this
 * in two steps.
 */
namespace Lumora.Meta;

/// <summary>Shows a large picture of what the bonus chest gives.</summary>
public sealed class ExtraRewardMessageBox : MessageBox<ExtraRewardMessageBox.Param>
{
    /// <summary>The scale of the picture.</summary>
    private const float IconSize = 3.25f;

    public new sealed class Param : ViewParam
    {
        public Sprite? Sprite { get; init; }
    }

    [Stored] private Image _icon = null!;
    [Stored] private ShinyButton _playButton = null!;
    [Stored] private ParticleSystem _vfx = null!;

    protected override bool BlurPopup => true;
    protected override bool BlurOutlastsBox => true;

    protected override void OnCreate()
    {
        base.OnCreate();
        _playButton.Click += CloseLast;
    }

    protected override void OnOpenStart(ViewParam? viewParam)
    {
        base.OnOpenStart(viewParam);
        BattlePassDataManager.Finished += OnFinished;
        _vfx.Play();
        // Without a sprite only the icon is hidden; the box still opens.
        _icon.Object.SetActive(ViewParam.Sprite != null);
        _icon.Sprite = ViewParam.Sprite;
        // Comes after the sprite is assigned, since the native size depends on it.
        _icon.SetNativeSize(IconSize);
        _playButton.StartPunch(3);
    }

    protected override void OnCloseStart()
    {
        _vfx.Stop();
        base.OnCloseStart();
    }

    protected override void OnCloseComplete()
    {
        BattlePassDataManager.Finished -= OnFinished;
        _vfx.Clear();
        base.OnCloseComplete();
        _playButton.StopPunch();
    }

    /// <summary>
    /// Waits for an opening in progress, so a season ending meanwhile still closes the box.
    /// </summary>
    private void OnFinished() => this.CloseOnceOpen().Forget();
}
