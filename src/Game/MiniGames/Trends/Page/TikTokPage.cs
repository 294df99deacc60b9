/*
 * Asks a question by showing trend labels and a panel of choices, then shows whether the answer
 * was right. OnOpenStart clears what an earlier visit left and fills the labels from the
 * parameter, while DoShow brings in the choices, labels and top bar. Code outside the page drives
 * the round through LockChoices, PlayLikes, SetState and UnlockChoices. The labels don't wait for
 * SetState: they react to the panel's ChoiceDone.
 */
using Lumora.Data;
using Lumora.House;
using Lumora.Localization;
using Lumora.Story;

namespace Lumora.MiniGames;

/// <summary>The page that asks which of two videos fits one of the trends. It lies over the house, in which Nola films the answer.</summary>
public sealed class TikTokPage : Page<TikTokPage.TikTokPageParam>, IHouseDependedPage
{
    public sealed class TikTokPageParam : ViewParam
    {
        public TikTokTrendData[] Trends { get; init; } = [];
        public ChoiceStageItemViewModel[] Items { get; init; } = [];
    }

    private const float StateMargin = 1.6f, LockedAlpha = 0.5f;

    [Stored] private List<TikTokTrendLabel> _trendLabels = [];
    [Stored] private ChoicesPanelView _choicesPanel = null!;
    [Stored] private ParticleSystem _particlesLikes = null!;
    [Stored] private Text _labelState = null!;
    [Stored] private Image _stateBack = null!;
    [Stored] private BaseUiAnimation _trendLabelsAnimation = null!;
    [Stored] private Element _containerTrendLabels = null!;
    [Stored] private FadeGroup _backButtonFadeGroup = null!;
    [Stored] private SceneObject _homeButton = null!;
    [Stored] private Color _defaultLabelColor, _rightLabelColor, _wrongLabelColor;

    /// <summary>
    /// True from LockChoices until UnlockChoices or the next opening. It only stops BackPressed;
    /// the choices are locked separately by the panel.
    /// </summary>
    private bool _trendInProgress;

    public ChoicesPanelView ChoicesPanelView => _choicesPanel;
    public Element ContainerTrendLabels => _containerTrendLabels;
    /// <summary>
    /// Its width follows the current words, because Say resizes this back, so read it again after
    /// each change of text.
    /// </summary>
    public Bounds Question => _stateBack.MeshRenderer.Bounds;

    /// <summary>Leads to the main page, unless a video is playing.</summary>
    public override void BackPressed()
    {
        if (!_trendInProgress)
            TikTokGameController.MoveToMainPage().Forget();
    }

    /// <summary>Keeps the player from choosing or leaving while a video plays.</summary>
    public void LockChoices()
    {
        _trendInProgress = true;
        _backButtonFadeGroup.Fade(LockedAlpha, 0.2f, FadeElements.All);
        _choicesPanel.LockInputAnimated();
    }

    /// <summary>Lets the player choose again.</summary>
    public Task UnlockChoices()
    {
        _trendInProgress = false;
        _backButtonFadeGroup.Fade(1, 0.15f, FadeElements.All);
        AskForChoice();
        // Undoes ChangeState, which leaves labels coloured or faded after a choice.
        _trendLabels.ForEach(static label => label.SetDefaultState());
        return _choicesPanel.UnlockInputAnimated();
    }

    /// <summary>Shows likes that come out of the phone.</summary>
    /// <param name="phone">The place of the phone in the world.</param>
    public void PlayLikes(Vector3 phone)
    {
        // Only X and Y come from the phone. The particles keep their own depth, since the phone's
        // Z belongs to the studio in the house.
        _particlesLikes.Transform.Position = phone with { Z = _particlesLikes.Transform.Position.Z };
        _particlesLikes.Play();
    }

    public void ShowMark(int index) => _choicesPanel.ShowMark(index);

    public void SetState(bool isCorrect)
    {
        _particlesLikes.Stop();
        Say(isCorrect ? Texts.Page.Choice.ExcelentChoice : Texts.Page.Choice.WrongChoice, isCorrect ? _rightLabelColor : _wrongLabelColor);
        _stateBack.Transform.Change();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        // After a right choice the matching label is highlighted and the others fade. After a
        // wrong one they all fade, so the answer isn't given away.
        _choicesPanel.ChoiceDone += choice => _trendLabels.ForEach(label => label.ChangeState(choice.IsCorrect));
    }

    protected override void OnOpenStart(ViewParam? viewParam)
    {
        base.OnOpenStart(viewParam);
        _trendInProgress = false;
        _homeButton.SetActive(!ConstantsConfig.IsMergelessFlow);
        _backButtonFadeGroup.SetAlpha(1);
        _choicesPanel.Hide();
        _trendLabelsAnimation.Hide();
        _particlesLikes.Stop(clear: true);
        // Labels and trends are paired by index: with two trends, a third label is hidden. Trends
        // beyond the last label aren't shown.
        foreach (var (i, label) in _trendLabels.Index())
        {
            label.Object.SetActive(i < ViewParam.Trends.Length);
            if (ViewParam.Trends.AtIndex(i) is { Label: not null } trend)
                label.SetLabel(trend.Label, trend.IsCorrect);
        }
        AskForChoice();
        // Has to follow the loop, which switches labels on or off and changes their widths.
        _containerTrendLabels.RecalculateBounds();
    }

    protected override Task DoShow(View? previousView)
    {
        Sounds.UI.base_icone_open.PlaySound();
        var bar = MainTopBar.Instance?.DoShow(LayerHelper.Page, showSettings: false, showShop: false, showOffer: false, Currency.Likes) ?? Task.CompletedTask;
        // Without this the level bar would stand in the middle, where the trends hang.
        if (MainTopBar.Instance != null)
            MainTopBar.LevelBar.TakePlace(isAlone: false);
        // The parts start together, and the task ends with the slowest.
        return Task.WhenAll(base.DoShow(previousView), bar, _choicesPanel.Show(ViewParam.Items), _trendLabelsAnimation.DoShow(0));
    }

    private void AskForChoice() => Say(Texts.Page.Choice.SelectAnAction, _defaultLabelColor);

    private void Say(string words, Color color)
    {
        (_labelState.Value, _labelState.Color) = (words, color);
        // TextSize must be read after the new words are set. Words 5 units wide give a back of
        // 6.6; its height stays.
        _stateBack.Size = _stateBack.Size with { X = _labelState.TextSize.X + StateMargin };
    }
}
