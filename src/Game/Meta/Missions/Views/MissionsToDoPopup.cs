/*
 * Builds a row of pooled mission views when it opens and keeps one of them selected. Select is the
 * centre of the code: the opening, a click on a view and a failed purchase all go through it, and
 * it refreshes the button, the badge, the description, the rewards and the group of controls. The
 * go button tries to buy the selected mission and then runs it, while the play button leads to the
 * merge page. When the popup has closed, the views lose their click handler and go back to the
 * pool.
 */
using Lumora.Localization;
using Lumora.Merge;

namespace Lumora.Meta;

/// <summary>Shows the chapter's missions in a row and, for the selected one, its price, its reward and the button to go on.</summary>
public sealed class MissionsToDoPopup : Popup
{
    [Stored] private MissionGoButton _goButton = null!;
    [Stored] private ShinyButton _playButton = null!;
    [Stored] private HorizontalLayout _missionsLayout = null!, _rewardsLayout = null!;
    [Stored] private MissionsToDoPopupBadge _badge = null!;
    [Stored] private Text _chapterText = null!, _missionDescriptionText = null!, _progressBarText = null!;
    /// <summary>The parts that swell when another mission is selected.</summary>
    [Stored] private Transform[] _changeContainers = [];
    [Stored] private Transform _descriptionContainer = null!, _descriptionPositionWithRewards = null!, _descriptionPositionWithoutRewards = null!;
    [Stored] private SceneObject _rewardsContainer = null!;
    [Stored] private ProgressBar _resourceProgressBar = null!;
    [Stored] private TokenSpriteElement _priceIcon = null!;
    [Stored] private SceneObject _availableState = null!, _lockedState = null!, _lackOfResourceState = null!, _completedStep = null!;

    private ChaptersMissionView? _currentMissionView;

    public MissionGoButton GoButton => _goButton;

    protected override void OnCreate()
    {
        base.OnCreate();
        _goButton.Click += OnGoButtonClicked;
        _playButton.Click += OnPlayClicked;
    }

    protected override void OnOpenStart(ViewParam? param)
    {
        // Leaving here keeps the selected view null, which OnOpenComplete takes as the sign to
        // close the popup again.
        if (MissionsDataManager.CurrentChapter is not { Missions.Count: > 0 } chapter)
            return;
        _chapterText.Value = Texts.MissionsToDoPopup.Chapter(chapter.ChapterId);
        // When no mission is current, the last one of the chapter is selected, so a chapter with
        // missions opens with a selection.
        var current = MissionsDataManager.GetCurrentMission() ?? chapter.Missions[^1];
        foreach (var mission in chapter.Missions)
        {
            var isLast = mission == chapter.Missions[^1];
            var view = UIPool.Get<ChaptersMissionView>(isLast ? "WideChaptersMissionView" : "DefaultChaptersMissionView")!;
            view.SetData(mission, isCurrent: mission == current, isLast);
            view.Clicked += OnMissionViewClicked;
            _missionsLayout.Add(view);
            if (mission == current)
                Select(view);
        }
    }

    protected override void OnOpenComplete()
    {
        // Without a chapter there is nothing to show.
        if (_currentMissionView == null)
            DelayedCall.Run(this, 0, Close);
        _playButton.StartPunch(3);
        _goButton.StartPunch(3);
    }

    protected override void OnCloseStart()
    {
        _playButton.StopPunch();
        _goButton.StopPunch();
    }

    protected override void OnCloseComplete()
    {
        // The views are pooled and outlive this opening. A handler left on one would run twice per
        // click after the next OnOpenStart adds it again.
        foreach (var view in _missionsLayout.Elements.Cast<ChaptersMissionView>())
            view.Clicked -= OnMissionViewClicked;
        // Must be null before the next opening: Select would otherwise change a view that is
        // already back in the pool, and OnOpenComplete would not notice a missing chapter.
        _currentMissionView = null;
        Empty(_missionsLayout);
        Empty(_rewardsLayout);
    }

    private static void Empty(HorizontalLayout row)
    {
        row.Elements.ForEach(UIPool.Release);
        // The line above has already given the elements to the pool, so the row must only forget
        // them and not release them a second time.
        row.Clear(release: false);
    }

    private void OnMissionViewClicked(ChaptersMissionView view)
    {
        if (view == _currentMissionView)
            return;
        Select(view);
        foreach (var container in _changeContainers)
            container.Change(scale: 1.1f, duration: 0.5f);
    }

    /// <summary>
    /// Also called with the view that is already selected, after a failed purchase. It is then
    /// deselected and selected again, and all that depends on the mission is read anew.
    /// </summary>
    private void Select(ChaptersMissionView view)
    {
        if (_currentMissionView != null)
            _currentMissionView.SetSelectedState(false);
        _currentMissionView = view;
        view.SetSelectedState(true);

        var mission = view.MissionData;
        var episode = mission.FindEpisode();
        _goButton.SetData(mission);
        _badge.SetData(mission, episode);
        // A story that cannot be found gives an empty description. The two kinds without a story
        // are tested first, because their episode is null as well.
        _missionDescriptionText.Value = mission.MissionType == MissionType.RoomTask ? Texts.MissionsToDoPopup.DecorDescription
            : mission.MissionType == MissionType.ZIRO ? Texts.Popup.Flow.OpenNewVezAzu
            : episode == null ? ""
            : episode.IsEpisode ? Texts.MissionsToDoPopup.EpisodeDescription : Texts.MissionsToDoPopup.DialogueDescription;
        ShowRewards(mission.Reward);
        var state = StateOf(mission);
        foreach (var group in (ReadOnlySpan<SceneObject>)[_availableState, _lockedState, _lackOfResourceState, _completedStep])
            group.SetActive(group == state);
    }

    private void ShowRewards(MissionRewardData reward)
    {
        // The row still holds the rewards of the mission selected before, since Select runs many
        // times in one opening.
        Empty(_rewardsLayout);
        _rewardsContainer.SetActive(reward.HasRewards);
        _descriptionContainer.LocalPosition = (reward.HasRewards ? _descriptionPositionWithRewards : _descriptionPositionWithoutRewards).LocalPosition;
        if (reward.GameResource.Currency != Currency.Unknown)
            Add().SetData(reward.GameResource);
        foreach (var token in reward.Tokens)
            Add().SetData(token);

        MissionReward Add()
        {
            var view = UIPool.Get<MissionReward>("MissionReward")!;
            _rewardsLayout.Add(view);
            return view;
        }
    }

    /// <summary>The group of controls for the state of a mission. When its price is not yet together, this also fills the progress bar.</summary>
    private SceneObject StateOf(BaseMissionData mission)
    {
        // The order of the tests matters. A completed mission counts as completed whatever its
        // price, and a locked one as locked even when the player could pay. A purchased mission is
        // available even if the player now has less than the price.
        if (mission.IsCompleted)
            return _completedStep;
        if (!MissionsDataManager.IsMissionUnlocked(mission))
            return _lockedState;
        var (have, need) = mission.GetProgressData();
        if (mission.IsPurchased || have >= need)
            return _availableState;

        var price = mission.Price;
        if (price.GameResource.Currency != Currency.Unknown)
            _priceIcon.ShowInstead(price.GameResource.Currency.Sprite(), 1.9f);
        else
            _priceIcon.LoadIcon(price.Token.TokenType, price.Token.Level, 1.24f).Forget();
        // Reached only when have is below need. With 3 of 5 the bar stands at 0.6 and the text
        // reads "3/5"; the cast keeps the fraction.
        _resourceProgressBar.SetValue((float)have / need, animated: false);
        _progressBarText.Value = $"{have}/{need}";
        return _lackOfResourceState;
    }

    private void OnGoButtonClicked()
    {
        var view = _currentMissionView!;
        var mission = view.MissionData;
        if (!MissionsManager.TryBuyMission(mission))
        {
            // Nothing was bought, so the popup stays open and shows the mission's present state.
            Select(view);
            return;
        }

        // The mission was taken from the view beforehand, because closing gives the view back to
        // the pool.
        Close();
        MissionsManager.RunMission(mission);
    }

    private void OnPlayClicked()
    {
        Close();
        // When the merge page is already open, closing the popup is enough to return to it.
        if (!BasePage.IsOpened<MergePage>())
            TransitionManager.OpenPageBehindFade<MergePage>();
    }
}
