/*
 * Runs the hair cleaning game on Nola's figure if the house has been loaded, and on the game's own
 * skeleton alone otherwise. ResetToStart dresses her, lays the game's hair skeleton over her and
 * frames her with the camera; from then on a clip that the skeleton begins is repeated on her.
 * Things taken out pop at a rising pitch and fly to the bucket, and the last removal starts
 * Finish, which gives her the clean look. _isDressed tells Unload whether the temporary look must
 * still be undone.
 */
using Lumora.Heroine;
using Lumora.House;
using Lumora.Story;

namespace Lumora.MiniGames;

/// <summary>The game in which the player takes things out of Nola's hair after she has papered a wall, on her figure in the house.</summary>
public sealed class CleanHeadMiniGame : CleanSkeletonMiniGame
{
    private const float Zoom = 2.25f, CameraY = 9.5f, ZoomOutTime = 0.5f;
    private const string Before = "Pajama", After = "Pajama_Clean_Head";

    private static readonly string[] NightcapSlots = ["hat", "hatBack"];
    /// <summary>The pitches of the pops, in semitones. Each thing that is taken out sounds a step higher than the last.</summary>
    private static readonly int[] Scale = [0, 2, 4, 7, 9, 12, 14, 16];

    [Stored] private SoundClip? _pop;
    [Stored] private PasteBucket _bucket = null!;

    private CleanHeadSkeletonView? _headSkeleton;
    private NolaViewController? _girl;
    private bool _isDressed;
    private int _landed;

    public override void Init()
    {
        // Removing the handler first keeps a single subscription if Init runs again; two would
        // start each clip twice on Nola.
        Skeleton.AnimationStart -= OnAnimationStart;
        Skeleton.AnimationStart += OnAnimationStart;
        base.Init();
        _headSkeleton = Skeleton as CleanHeadSkeletonView;
    }

    public override void Unload()
    {
        // The story was left before Nola was clean.
        if (_isDressed && _girl != null)
        {
            SkinModificationBuilder.ResetCurrent();
            _girl.SetSkin(SkinModificationBuilder.Current).Forget();
        }
        if (_girl != null)
            _girl.NolaView.RestartIdleActions();
        if (_isDressed)
            CameraZoomManager.ResetCamera(LayerHelper.Interactive);
        _isDressed = false;
        base.Unload();
    }

    protected override async Task ResetToStart()
    {
        // _girl must be set before the base call below starts the idle clip, or OnAnimationStart
        // would not pass that clip on to her.
        _girl = HouseManager.IsLoadedOnce ? HouseManager.Girl : null;
        if (_girl != null)
        {
            _isDressed = true;
            await PutOnPajamas(_girl);
            HouseManager.MoveTo(RoomManager.CurrentRoom, 0, withGirl: true);
            LookAt(_girl);
        }
        await base.ResetToStart();
        await EmptyPage.Reveal();
    }

    protected override Task Positive(BaseTrashView piece) => _headSkeleton switch
    {
        null => base.Positive(piece),
        var head => piece.Position.X < head.Position.X ? head.Left() : head.Right(),
    };

    protected override void OnRemoved(BaseTrashView piece)
    {
        // Collected already counts this thing, so the first has index 0 and pitch 1, the fourth 7
        // semitones and about 1.5, and the eighth and later ones 16 semitones and about 2.52.
        if (_pop.PlaySound() is { } pop)
            pop.AudioSource.Pitch = MathF.Pow(2, Scale[Math.Min(Collected, Scale.Length) - 1] / 12f);
        (piece as HairTrashView)?.Voice.PlaySound();
    }

    /// <summary>
    /// Counts landings, not removals, because a thing lands only after its flight; the bucket turns
    /// over with the last landing.
    /// </summary>
    protected override void OnLanded(BaseTrashView piece) => _bucket.Receive(piece as HairTrashView, isLast: ++_landed == Trash.Count);

    protected override void OnComplete() => Follow(Finish());

    private async Task PutOnPajamas(NolaViewController girl)
    {
        girl.NolaView.StopIdleActions();
        girl.NolaView.KillIdleAnimation();
        // The hairstyle must be read from the look before it is removed below; SetHair gives its
        // colour to the game's own hair layers, which then show in its place.
        var (look, pajamas) = (SkinModificationBuilder.Current, SkinManager.SetData(Before));
        if (_headSkeleton != null)
            _headSkeleton.SetHair(look.GetSkin(SkinCategory.Hair));
        pajamas.ApplyTo(look);
        look.RemoveSkin(SkinCategory.Hair);
        LevelRewards.Current?.Add(new UnlockSkinReward(pajamas.Items));
        await girl.SetSkin(look);
        SkinModificationBuilder.ApplyColorToSlots(girl.NolaView.Skeleton, Color.Clear, NightcapSlots);
    }

    private void LookAt(NolaViewController girl)
    {
        var (figure, own) = (girl.NolaView.Transform, Skeleton.Transform);
        (own.Position, own.WorldScale) = (figure.Position, figure.WorldScale);
        var camera = CameraManager.GetFlatCamera(LayerHelper.Interactive, true)!;
        camera.ZoomFactor = Zoom;
        camera.Transform.LocalPosition = camera.Transform.LocalPosition with { X = figure.Position.X, Y = CameraY };
    }

    private void OnAnimationStart(string animationName, bool loop)
    {
        if (_girl != null)
            _girl.NolaView.PlayAnimation(animationName, loop);
    }

    private async Task Finish()
    {
        if (_girl != null)
        {
            var (look, clean) = (SkinModificationBuilder.Current, SkinManager.SetData(After));
            clean.ApplyTo(look);
            SkinDataManager.UseSkin(clean);
            // Cleared before the wait, so that an Unload during it keeps the clean look instead of
            // resetting it.
            _isDressed = false;
            await _girl.SetSkin(look, useHeadVfx: true);
            Skeleton.Hide();
            HouseManager.Frame(HouseFraming.Centred);
            CameraZoomManager.DoZoomOutGirl(ZoomOutTime, Alive).Forget();
            await _girl.NolaView.HappyReaction(toIdle: true);
        }
        else
        {
            await Skeleton.Win();
        }
        await Task.WhenAll(HideHeader(), HideProgressBar());
        base.OnComplete();
    }
}
