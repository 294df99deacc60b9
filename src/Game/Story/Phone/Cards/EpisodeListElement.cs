/*
 * Builds a story's card from pooled parts and animates its selection. Init picks one of three
 * forms: the level lock alone, an episode with its picture and progress mark, or a chat.
 * SetupContent and SetupInfo take the parts from MessengerPool, and OnReleased gives them back;
 * this has to happen before Init runs again, because Init overwrites the references. When the
 * reward for the choices is collected, the card exchanges its progress mark for the completed one
 * in place.
 */
using System.Globalization;

namespace Lumora.Story;

/// <summary>What a story's card shows: its picture, its lock, and how far the player has come in it.</summary>
public sealed class EpisodeListElement : Component, Velmoran.ObjectPool.IReleasable
{
    public const float SelectedScale = 1.1f;

    private const string EpisodeContent = "EpisodeItemContent [Episode] Variant";
    private const string DialogueContent = "EpisodeItemContent [Dialogue] Variant";
    private const string LockedDialogueContent = "EpisodeItemContent [Dialogue_Locked] Variant";
    private const string SlicesInfo = "EpisodeListItemInfo [Episode_Slice_Progress] Variant";
    private const string ChoicesInfo = "EpisodeListItemInfo [Episode_Progress] Variant";
    private const string CompletedEpisodeInfo = "EpisodeListItemInfo [Episode_Complete] Variant";
    private const string CompletedDialogueInfo = "EpisodeListItemInfo [Dialogue_Completed]";

    [Stored] private Transform _mainContainer = null!, _containerView = null!, _containerInfo = null!;
    [Stored] private BaseUiAnimation _highLightAnimator = null!;
    [Stored] private SceneObject _lock = null!, _levelLock = null!;
    [Stored] private Text _levelLockText = null!;
    [Stored] private ParticleSystem _imageShine = null!;

    private bool _isNext;
    private Tween? _highlightTween;
    private BaseEpisodeListItemContentView? _contentView;

    public EpisodeConfig Config { get; private set; } = null!;
    public BaseEpisodeListItemInfo? ItemInfo { get; private set; }

    public bool EnoughLevel => Config.IsLevelReached;
    public bool IsFinishedOnce => Config.IsFinishedOnce;
    /// <summary>
    /// A finished story stays open whatever the level; an unfinished one opens only when it is next
    /// in line and its level is reached.
    /// </summary>
    public bool IsUnlocked => IsFinishedOnce || (_isNext && EnoughLevel);
    /// <summary>Whether the story is free or was bought as a whole. A slice that was bought does not count here.</summary>
    public bool IsPurchased => Config.LastSliceRequiredStars == 0 || Config.IsStoryPurchased();

    /// <param name="isNotEnoughFollowers">Whether the card only shows the level that the story asks for.</param>
    public void Init(EpisodeConfig episode, bool isNext, bool isNotEnoughFollowers)
    {
        (Config, _isNext) = (episode, isNext);
        _highLightAnimator.Hide();
        _levelLock.SetActive(isNotEnoughFollowers);
        // The two locks exclude each other: a card that shows the required level does not show the
        // plain lock as well.
        _lock.SetActive(!isNotEnoughFollowers && !IsUnlocked);
        if (isNotEnoughFollowers)
            _levelLockText.Value = episode.RequiredLevel.ToString(CultureInfo.InvariantCulture);
        else if (episode.IsEpisode)
            SetupEpisode();
        else
            SetupDialogue();
    }

    public void DoHighlight(bool isSelected, bool withAnimation)
    {
        _highLightAnimator.Switch(isSelected, animated: true);
        // A tween still running would keep writing the scale that is set below.
        _highlightTween?.Kill();
        if (!isSelected)
            _imageShine.Stop(clear: !withAnimation);
        if (!withAnimation)
            _mainContainer.SetLocalScaleXY(isSelected ? SelectedScale : 1);
        else if (isSelected)
            Bounce();
        else
            _highlightTween = _mainContainer.DOScaleXY(1, 0.2f);
    }

    public void SwitchShine(bool on, bool withBounce)
    {
        if (!on)
            _imageShine.Stop();
        else if (withBounce)
            Bounce();
        else
            _imageShine.Play();
    }

    public void OnReleased()
    {
        // A card with only the level lock has neither picture nor mark, so both references may be
        // null here.
        MessengerPool.Release(_contentView);
        _contentView = null;
        ReleaseInfo();
    }

    /// <summary>
    /// Starts the shine as well, which is why SwitchShine calls either this or Play.
    /// </summary>
    private void Bounce()
    {
        _highlightTween?.Kill();
        // Swings from 1.15 back to 1.05 and settles at SelectedScale, the same scale that a
        // selection without animation sets at once.
        _highlightTween = new Sequence()
            .Append(_mainContainer.DOScaleXY(1.15f, 0.3f).With(Eases.OutCubic))
            .Append(_mainContainer.DOScaleXY(1.05f, 0.3f).With(Eases.InOutCubic))
            .Append(_mainContainer.DOScaleXY(SelectedScale, 0.2f).With(Eases.InOutCubic))
            .BindTo(this);
        _imageShine.Play();
    }

    private void SetupEpisode()
    {
        SetupContent(EpisodeContent);
        var (viewed, total) = Config.GetChoicesProgress();
        if (!IsFinishedOnce)
        {
            // An unfinished episode gets a mark only when it is open and has several slices; with
            // a single slice there is no partial progress to show.
            if (IsUnlocked && Config.SlicesCount > 1)
                SetupInfo<SlicesProgressEpisodeListItemInfo>(SlicesInfo);
        }
        else if (viewed >= total && Config.IsChoicesRewardCollected())
        {
            // Init hides the mark once the reward is collected, so Show has to come after it.
            SetupInfo<ChoiceProgressEpisodeListItemInfo>(CompletedEpisodeInfo).Show();
        }
        else if (total > 0)
        {
            // Covers choices still unseen, such as 3 of 5, and 5 of 5 with the token waiting. An
            // episode with no choices and no collected reward gets no mark.
            SetupInfo<ChoiceProgressEpisodeListItemInfo>(ChoicesInfo).RewardCollected += info => SwitchToCompleted(info).Forget();
        }
    }

    private void SetupDialogue()
    {
        SetupContent(IsUnlocked ? DialogueContent : LockedDialogueContent);
        if (IsFinishedOnce)
            SetupInfo<BaseEpisodeListItemInfo>(CompletedDialogueInfo);
    }

    private async Task SwitchToCompleted(ChoiceProgressEpisodeListItemInfo progress)
    {
        await progress.DoHide().WaitAsync(Alive);
        // SetupInfo overwrites ItemInfo, so the old mark has to go back to the pool first, and
        // only after it has faded out.
        ReleaseInfo();
        // The reward now counts as collected, so Init leaves the new mark hidden and DoShow fades
        // it in.
        await SetupInfo<ChoiceProgressEpisodeListItemInfo>(CompletedEpisodeInfo).DoShow();
    }

    private void SetupContent(string key)
    {
        _contentView = MessengerPool.GetInto<BaseEpisodeListItemContentView>(key, _containerView);
        _contentView.Init(Config, IsUnlocked);
    }

    /// <summary>
    /// Init runs before the mark is returned, so what callers do with its visibility or its event
    /// comes on top of that setup.
    /// </summary>
    private T SetupInfo<T>(string key) where T : BaseEpisodeListItemInfo
    {
        var info = MessengerPool.GetInto<T>(key, _containerInfo);
        ItemInfo = info;
        info.Init(Config);
        return info;
    }

    private void ReleaseInfo()
    {
        MessengerPool.Release(ItemInfo);
        ItemInfo = null;
    }
}
