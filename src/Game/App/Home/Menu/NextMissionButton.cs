/*
 * Shows or hides the mission button according to the current mission. Present and other callers go
 * through SetLocked, which fetches the mission and then calls Come and ShowMission, or Leave if
 * there is none. ShowMission chooses the content by flow: the price in the linear flow, the kind
 * in the mergeless one, and an exception in any other. IsUnlocked therefore means that a mission
 * exists too, so unlocking without one leaves the button hidden.
 */
using Lumora.Data;
using Lumora.Localization;
using Lumora.Merge;
using Lumora.Meta;
using Lumora.Story;
using Lumora.Tutorials;

namespace Lumora;

/// <summary>The button in the house that starts the current mission, in the flows of the game that have missions. It shows the mission's price or, in
/// the flow without a board, its kind.</summary>
public sealed class NextMissionButton : MenuButton
{
    [Stored] private MenuScale _scaleAnimation = null!;
    [Stored] private FadeGroup _fadeGroup = null!;
    [Stored] private ParticleSystem _glowVfx = null!;
    [Stored] private SceneObject _linearContainer = null!, _mergelessContainer = null!;
    [Stored] private Text _progressBarText = null!;
    [Stored] private Image _resourceIcon = null!;
    [Stored] private TokenSpriteElement _tokenSpriteElement = null!;
    [Stored] private Image _decorImage = null!, _episodeIcon = null!, _dialogueIcon = null!, _vezAzuIcon = null!;

    /// <summary>Shows the current mission, unless the button's lesson is still to come.</summary>
    public void Present()
    {
        SetLocked(!TutorialController.IsStepCompleted(ConstantsConfig.IsMergelessFlow ? TutorialId.Decor : TutorialId.House), withAnimation: true);
        NotificationView.Follow(ItemNotificationManager.Missions);
    }

    /// <summary>
    /// Replaces the base method without calling it, because this button appears and leaves by its
    /// own scale animation and fade.
    /// </summary>
    public override void SetLocked(bool isLocked, bool withAnimation)
    {
        var mission = isLocked ? null : MissionsDataManager.GetCurrentMission();
        IsUnlocked = mission is not null;
        if (mission is null)
        {
            // Only a real lock of a visible button is animated. If the button is unlocked but no
            // mission is left, it disappears at once.
            Leave(isLocked && withAnimation && Object.Active).Forget();
            return;
        }
        Come(withAnimation);
        ShowMission(mission);
        // Activating the object in Come may already have started the glow through OnEnable. It is
        // cleared so that PlayVfx alone decides whether it runs for this mission.
        _glowVfx.Stop(clear: true);
        PlayVfx();
    }

    /// <summary>
    /// The mergeless flow glows regardless of the counter. Otherwise the button must be unlocked
    /// and the mission counter above 0.
    /// </summary>
    public void PlayVfx()
    {
        if (ConstantsConfig.IsMergelessFlow || (IsUnlocked && ItemNotificationManager.Missions.Amount > 0))
            _glowVfx.Play();
    }

    protected override void OnWake() => Click += OnMissionsClick;
    protected override void OnEnable() => PlayVfx();

    private static void OnMissionsClick()
    {
        if (ConstantsConfig.IsMergelessFlow)
            MissionsManager.RunNextMission();
        else
            BasePopup.Open<MissionsToDoPopup>();
    }

    private void Come(bool withAnimation)
    {
        Object.SetActive(true);
        // With animation the button starts transparent and Fade brings it in alongside the
        // scaling.
        _fadeGroup.SetAlpha(withAnimation ? 0 : 1);
        if (!withAnimation)
        {
            _scaleAnimation.Show();
            return;
        }
        _scaleAnimation.Hide();
        _scaleAnimation.DoShow(0).Forget();
        Fade(1, _scaleAnimation.ShowParams);
    }

    /// <summary>
    /// SetLocked does not wait for this. Without animation it runs to its end before SetLocked goes
    /// on.
    /// </summary>
    private async Task Leave(bool withAnimation)
    {
        if (withAnimation)
        {
            Fade(0, _scaleAnimation.HideParams);
            await _scaleAnimation.DoHide(0);
        }
        // The button may have been shown again meanwhile.
        if (this != null && !IsUnlocked)
            Object.SetActive(false);
    }

    /// <summary>
    /// Takes its duration and delay from the scale animation, so that both run in step.
    /// </summary>
    private void Fade(float alpha, MenuScaleParams timing) => _fadeGroup.Fade(alpha, timing.Duration, FadeElements.All).After(timing.Delay);

    private void ShowMission(BaseMissionData mission)
    {
        _linearContainer.SetActive(ConstantsConfig.IsLinearFlow);
        _mergelessContainer.SetActive(ConstantsConfig.IsMergelessFlow);
        if (ConstantsConfig.IsLinearFlow)
            ShowPrice(mission);
        else if (ConstantsConfig.IsMergelessFlow)
            ShowKind(mission);
        else
            throw new ArgumentException($"Unexpected Flow Type {ConstantsConfig.FlowType}");
    }

    private void ShowPrice(BaseMissionData mission)
    {
        var (currency, token) = (mission.Price.GameResource.Currency, mission.Price.Token);
        // A currency goes before a token: the token counts only if the currency is unknown. So at
        // most one of the two icons is active.
        var isToken = currency == Currency.Unknown && token.TokenType != TokenType.Unavailable;
        _resourceIcon.Object.SetActive(currency != Currency.Unknown);
        _tokenSpriteElement.Object.SetActive(isToken);
        if (isToken)
            _tokenSpriteElement.LoadIcon(token.TokenType, token.Level, 0.8f).Forget();
        else if (currency != Currency.Unknown)
            _resourceIcon.Sprite = currency.Sprite();

        var (have, need) = mission.GetProgressData();
        // With 3 of 5 the text is "3/5". A mission that is paid for or needs nothing shows the go
        // text instead of a count such as "0/0".
        _progressBarText.Value = mission.IsPurchased || need == 0 ? Texts.Common.GOBig : $"{have}/{need}";
        // Without this a mission that has no price would leave the button empty.
        if (!isToken && currency == Currency.Unknown)
        {
            // ShowMission has just switched this container off for the linear flow, so it must be
            // switched on again before the kind can be seen.
            _mergelessContainer.SetActive(true);
            ShowKind(mission);
        }
    }

    private void ShowKind(BaseMissionData mission)
    {
        var shown = mission.MissionType switch
        {
            MissionType.ZIRO => _vezAzuIcon,
            MissionType.RoomTask => _decorImage,
            MissionType.Episode => FindStoryIcon(mission.MissionDataId),
            _ => null,
        };
        // With no icon to show, the four icons stay as they are.
        if (shown == null)
            return;
        foreach (var icon in (Image[])[_decorImage, _episodeIcon, _dialogueIcon, _vezAzuIcon])
            icon.Object.SetActive(icon == shown);
    }

    /// <summary>
    /// Also sets the picture of the episode icon. A story that is not an episode uses the dialogue
    /// icon with the picture it has, and an unknown id is logged and gives null.
    /// </summary>
    private Image? FindStoryIcon(string id)
    {
        if (EpisodeStorage.FindConfig(id) is not { } story)
        {
            Log.Error("Cant find episode");
            return null;
        }
        if (!story.IsEpisode)
            return _dialogueIcon;
        // The configured large avatar goes first, and the person's usual one stands in if there is
        // none.
        _episodeIcon.Sprite = MissionsConfig.PersonSprites.TryGetValue(story.Person, out var sprites) ? sprites.BigAvatar : story.Person.Avatar();
        return _episodeIcon;
    }
}
