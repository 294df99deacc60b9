namespace Lumora.Meta;

// The light that runs down the string as the player wins points.
public sealed partial class BattlePassPopup
{
    private const float RunTime = 0.5f;
    /// <summary>How far above the first lantern the string of lanterns begins, in units of the world.</summary>
    private const float StringAbove = 5;
    /// <summary>How far the glow reaches above the string of lanterns, in units of the world.</summary>
    private const float GlowAbove = 10;
    /// <summary>How far below the last lantern the string's light ends when all levels are reached and there is no bonus chest, in units of the
    /// world.</summary>
    private const float BelowLast = 15;
    /// <summary>The number of points that one gem buys.</summary>
    private const int PointsForGem = 2;

    [Stored] private Transform _progressbarContainer = null!;
    [Stored] private Image _progressbarBack = null!, _progressbarProgress = null!;
    /// <summary>The spark at the lower end of the string's light.</summary>
    [Stored] private Transform _line = null!;
    /// <summary>The glow around the lit part of the string.</summary>
    [Stored] private Image _fade = null!;
    /// <summary>Holds the progress bar and the buy button of the next level, and follows the lantern of that level.</summary>
    [Stored] private Transform _levelBarPlace = null!;

    private int _reachedLevel;
    private Tween? _progressSequence;

    private static bool IsLastLevelReached => BattlePassConfig.LevelRewards.Count > 0 && CurrentProgress >= BattlePassConfig.GetMaxProgress();
    private float StringTop => _progressbarProgress.Size.Y / 2 + _progressbarContainer.LocalPosition.Y;

    /// <summary>Moves the string's light, the lanterns and the progress bar to the present points. Returns when all has moved.</summary>
    public async Task UpdateProgressBarValue(bool withAnimation)
    {
        if (_levelsListView.FirstElement is not BattlePassLevelView first)
            return;
        using var input = new BlockerScope(LayerHelper.MessageBox, true);
        var points = CurrentProgress;
        var (reached, next) = BattlePassConfig.GetLevelBounds(points);
        var isMax = IsLastLevelReached;
        (int Min, int Max) bounds = (BattlePassConfig.GetLikes(isMax ? reached - 1 : reached), BattlePassConfig.GetLikes(next));
        var isBeforeFirst = points < BattlePassConfig.GetLikes(first.Level);
        if (isBeforeFirst)
            (next, bounds) = (first.Level, (0, BattlePassConfig.GetLikes(first.Level)));
        _levelPurchaseView.SetPrice(PriceOf(bounds.Max - points));
        _levelPurchaseView.Object.SetActive(!isMax);

        BattlePassLevelView[] litNow = [.. LevelViews.Where(view => view.Level > _reachedLevel && view.Level <= reached)];
        _progressSequence?.Kill();
        var grow = GrowLevel(next);
        var share = (float)(points - bounds.Min) / Math.Max(1, bounds.Max - bounds.Min);
        var end = isMax ? GetLevelViewPositionY(reached) : float.Lerp(isBeforeFirst ? StringTop : GetLevelViewPositionY(reached), GetLevelViewPositionY(next), share);
        _levelProgressBar.SetProgress(next, points, bounds, withAnimation, isMax);
        if (!withAnimation)
        {
            Light(end);
            _reachedLevel = reached;
            foreach (var view in litNow)
                view.UpdateProgress(points, ProgressOf(view.Level), isAnimated: false);
            if (isMax)
                OnMaxLevelReached(withAnimation: false);
            return;
        }

        _levelsListView.DoShow(Math.Clamp(reached - 1, 0, MaxLevel), ListView.AnchorPosition.StartListArea, RunTime, Eases.Linear).Forget();
        var start = _line.LocalPosition.Y;
        grow(0);
        var sequence = new Sequence().Append(Tween.Progress(way =>
        {
            grow(way);
            Light(float.Lerp(start, end, way));
        }, RunTime));
        // When a newer animation cuts this one short, it lights the lanterns that are left.
        foreach (var (i, view) in litNow.Index())
            sequence.InsertCall(RunTime * (i + 1) / litNow.Length, () =>
            {
                _reachedLevel = view.Level;
                view.UpdateProgress(points, ProgressOf(view.Level), isAnimated: true);
            });
        _progressSequence = sequence.EndWith(this);
        if (await sequence.Ended(Alive) && isMax)
            OnMaxLevelReached(withAnimation: true);
    }

    /// <summary>The height of a level's row in the list. Without a row it is 0, or the top of the string for the first level.</summary>
    public float GetLevelViewPositionY(int level)
    {
        foreach (var view in LevelViews)
            if (view.Level == level)
                return view.LocalPosition.Y;
        return level == 0 ? StringTop : 0;
    }

    private static int PriceOf(int missingPoints) => (missingPoints + PointsForGem - 1) / PointsForGem;

    private void SetUpProgressBar()
    {
        var hasLevels = LevelViews.Any();
        foreach (var part in (Transform[])[_progressbarContainer, _line, _fade.Transform, _levelBarPlace])
            part.Object.SetActive(hasLevels);
        HangString();
        UpdateProgressBarValue(withAnimation: false).Forget();
    }

    /// <summary>Stretches the string from above the first lantern to the last one.</summary>
    private void HangString()
    {
        if (LevelViews.FirstOrDefault() is not { } first)
            return;
        var height = first.LocalPosition.Y - LevelViews.Last().LocalPosition.Y + StringAbove;
        _progressbarBack.Size = _progressbarBack.Size with { Y = height };
        _progressbarProgress.Size = _progressbarProgress.Size with { Y = height };
        _progressbarContainer.SetLocalPositionY(first.LocalPosition.Y - height / 2 + StringAbove);
    }

    private void Light(float end)
    {
        var (top, height) = (StringTop, _progressbarProgress.Size.Y);
        _progressbarProgress.FillAmount = MathF.Abs(top - end) / height;
        _line.SetLocalPositionY(end);
        Glow(end, MathF.Abs(end - top) + GlowAbove);
    }

    private void Glow(float end, float height)
    {
        _fade.Size = _fade.Size with { Y = height };
        _fade.Transform.SetLocalPositionY(end + height / 2);
    }

    /// <summary>Arranges the list as it will stand when the level's row has grown and the last one is small again.</summary>
    /// <returns>A function that moves the rows from their old sizes at 0 to their new ones at 1.</returns>
    private Action<float> GrowLevel(int level)
    {
        (BattlePassLevelView View, float From, float To)[] changes =
            [.. LevelViews.Select(view => (view, view.Growth, view.Level == level ? 1f : 0f)).Where(static change => change.Growth != change.Item3)];
        Grow(1);
        return Grow;

        void Grow(float share)
        {
            foreach (var (view, from, to) in changes)
                view.Grow(float.Lerp(from, to, share));
            if (changes.Length > 0)
                _levelsListView.RecalculatePositions();
            HangString();
            PlaceLevelBar();
        }
    }

    private void PlaceLevelBar()
    {
        if (LevelViews.FirstOrDefault(view => view.Level == _levelProgressBar.Level) is { } view)
            _levelBarPlace.SetLocalScaleXY(view.LanternScale).SetLocalPositionY(view.LocalPosition.Y);
    }

    private void OnMaxLevelReached(bool withAnimation)
    {
        BattlePassDataManager.OnMaxLevelReached();
        var (start, end) = (_line.LocalPosition.Y, _extraRewardView != null
            ? _extraRewardView.LocalPosition.Y - 2.5f * _extraRewardView.Height
            : GetLevelViewPositionY(MaxLevel) - BelowLast);
        if (withAnimation)
            _progressSequence = Tween.Progress(way => Run(float.Lerp(start, end, way)), RunTime).With(Eases.OutQuad).EndWith(this);
        else
            Run(end);
        if (_extraRewardView != null)
            _extraRewardView.Unlock(withAnimation);

        void Run(float place)
        {
            _line.SetLocalPositionY(place);
            Glow(place, MathF.Abs(place - StringTop) + GlowAbove);
        }
    }

    /// <summary>Places the parts of the list again after the window's height has changed, since they are measured from its upper edge.</summary>
    private void OnFitted()
    {
        if (_levelsListView.Count == 0)
            return;
        _levelsListView.RecalculatePositions();
        SetUpProgressBar();
    }
}
