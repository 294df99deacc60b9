/*
 * Fills the bubble for the selected card and keeps one pending action for its button. ShowInfo
 * chooses the text and the action from the story's state and stores them through SetGo or SetHint;
 * OnButtonGoClick runs what was stored last. For a slice that is not bought yet the action is Buy,
 * which spends the stars, records the slice and then runs the story. RunEpisode lets the one-time
 * action of a lesson take the story's place.
 */
using System.Globalization;
using Lumora.Data;
using Lumora.Localization;
using Lumora.Meta;

namespace Lumora.Story;

// This half shows what the person says about the selected card, and what the button does with it.
public sealed partial class PhoneListItem
{
    private const int FlyingStars = 7;
    private const float PunchDelay = 2;

    [Stored] private Transform _containerInfo = null!;
    [Stored] private Text _labelInfo = null!, _labelButtonGo = null!, _labelButtonPrice = null!;
    [Stored] private ShinyButton _buttonGo = null!;
    [Stored] private Image _buttonGoImage = null!;
    [Stored] private Sprite _openSprite = null!, _lockedSprite = null!;
    [Stored] private Color _openOutline, _lockedOutline;

    private Action? _buttonGoAction;

    public static event Action<PhoneListItem>? InfoShowed;

    /// <summary>Called once in place of starting the story. Lessons set it.</summary>
    public Action? RunEpisodeActionOnce { get; set; }
    public ShinyButton ActionButton => _buttonGo;

    public void SetInfoLabel(string text) => _labelInfo.Value = text;

    /// <summary>
    /// The first match wins, so stories of Nola or with a single slice get a text without numbers.
    /// With index 1 as the next of 3 slices, the last case passes 2 and 3.
    /// </summary>
    private static string Invitation(EpisodeConfig episode) => episode switch
    {
        { IsEpisode: false } => Texts.PhoneList.Item.LetsHangOut,
        { Person: Person.Nola } => Texts.PhoneList.Item.ImWaitingMyself,
        { SlicesCount: <= 1 } => Texts.PhoneList.Item.ImWaiting,
        _ => Texts.PhoneList.Item.ImWaiting2(episode.LastUncompletedSliceIndex + 1, episode.SlicesCount),
    };

    /// <summary>
    /// The order of the checks matters: a finished story offers its replay whatever the level, and
    /// a missing level is named before an unfinished earlier story.
    /// </summary>
    private void ShowInfo(EpisodeListElement element)
    {
        _containerInfo.Object.SetActive(true);
        // The button is shared by all cards of the row, so the punch or the hiding left by the
        // previous card is undone first.
        _buttonGo.StopPunch();
        _buttonGo.Show();
        var episode = element.Config;
        if (episode.IsFinishedOnce)
        {
            SetInfoLabel(Texts.PhoneList.Item.WannaRep);
            // CompleteStory in NarrativeDataManager takes a slice index of -1 as the whole story.
            SetGo(Texts.PhoneList.Item.Replay, () => RunEpisode(episode, -1));
        }
        else if (!element.EnoughLevel)
        {
            SetInfoLabel(Texts.PhoneList.Item.ReachLevel(episode.RequiredLevel));
            SetHint(() => BasePopup.Open<FlowPopup>(new FlowPopup.LevelParams { RequiredLevel = episode.RequiredLevel }));
        }
        else if (_nextStory == null)
        {
            // The card waits for a story that is still to be told, and none has to be finished before it.
            SetInfoLabel(Texts.Common.ComingSoon);
            _buttonGo.Hide();
        }
        else if (episode != _nextStory)
        {
            SetInfoLabel(Texts.PhoneList.Item.CompletePrevious);
            SetHint(ShowNextStory);
        }
        else
        {
            SetInfoLabel(Invitation(episode));
            OfferSlice(episode);
            _buttonGo.StartPunch(PunchDelay);
        }
        // Raised last, so that listeners find the text and the button's action in place.
        InfoShowed.Raise(this);
    }

    private void HideInfo()
    {
        // Without an action a click on the button starts nothing until ShowInfo sets one for the
        // new card.
        _buttonGoAction = null;
        _containerInfo.Object.SetActive(false);
    }

    private void OfferSlice(EpisodeConfig episode)
    {
        if (episode.IsLastSlicePurchased)
            SetGo(Texts.Common.GOBig, () => RunEpisode(episode, episode.LastUncompletedSliceIndex));
        else
            SetGo(string.Create(CultureInfo.InvariantCulture, $"<s=0.82><q=Stars></s>{episode.LastSliceRequiredStars}"), () => Buy(episode).Forget(), isPrice: true);
    }

    /// <summary>Lets the button of a locked story show what opens the story, instead of starting it.</summary>
    private void SetHint(Action action)
    {
        SetGo(Texts.Common.GOBig, action);
        // This has to follow SetGo, which puts on the open look.
        SetLook(_lockedSprite, _lockedOutline);
    }

    private void SetLook(Sprite picture, Color outline)
    {
        _buttonGoImage.Sprite = picture;
        _labelButtonGo.OutlineData.Color = outline;
        _labelButtonGo.Rebuild();
    }

    private void SetGo(string text, Action action, bool isPrice = false)
    {
        // Takes off the locked look that an earlier hint may have left.
        SetLook(_openSprite, _openOutline);
        (isPrice ? _labelButtonPrice : _labelButtonGo).Value = text;
        _labelButtonGo.Object.SetActive(!isPrice);
        _labelButtonPrice.Object.SetActive(isPrice);
        _buttonGoAction = action;
    }

    private async Task Buy(EpisodeConfig episode)
    {
        DataFolder.WriteTogether();
        if (!PlayerDataManager.TrySpend(episode.LastSliceRequiredStars, Currency.Stars, GamePlacement.EpisodeUnlock, CurrencyBarUpdateType.None))
        {
            Shortage.Explain(episode.LastSliceRequiredStars, Currency.Stars);
            return;
        }
        IsTutorialNecessary = false;
        // The slice is recorded before the stars fly. If the row's token is cancelled during the
        // effect, the wait throws and the story does not start, but the purchase stays.
        NarrativeDataManager.UnlockLastEpisodeSlice(episode);

        // A blocker on the page's own layer would lie behind the button, and a second tap would pay again.
        using (new BlockerScope(LayerHelper.MessageBox, true))
            await MainTopBar.StarsBar.SpendWithEffects(_labelButtonPrice.Transform.Position, LayerHelper.MessageBox, FlyingStars).WaitAsync(Alive);
        // Replaces the price and its Buy action once the slice counts as bought, which matters
        // when a lesson's action runs instead of the story and the button stays in use.
        OfferSlice(episode);
        RunEpisode(episode, episode.LastUncompletedSliceIndex);
    }

    private void RunEpisode(EpisodeConfig episode, int sliceIndex)
    {
        if (RunEpisodeActionOnce is not { } instead)
        {
            StoryManager.RunStory(episode, sliceIndex);
            return;
        }
        // Cleared before the call, so an action that sets a new one does not lose it.
        RunEpisodeActionOnce = null;
        instead();
    }

    private void OnButtonGoClick()
    {
        _buttonGoAction?.Invoke();
        // The action may select another card, as ShowNextStory does, so the selection is read
        // after it has run.
        if (SelectedItem != null)
            MoveShineTo(SelectedItem);
    }
}
