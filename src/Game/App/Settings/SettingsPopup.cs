using Lumora.Data;
using Lumora.Online;
using Lumora.Story;

namespace Lumora;

/// <summary>The settings: switches for sound, music, vibration and reminders, links to support and social pages, and the way out of a
/// story.</summary>
public sealed class SettingsPopup : Popup
{
    private const float IconGap = 0.5f;

    [Stored] private AnimatedToggle _toggleSound = null!, _toggleMusic = null!, _toggleVibration = null!;
    [Stored] private BaseButton _buttonNotifications = null!, _buttonSupport = null!, _changeNameButton = null!, _buttonInfo = null!;
    [Stored] private SceneObject _containerNotificationsIndicator = null!;
    /// <summary>The socket of the indicator for reminders. The indicator is missing from it while they are switched off.</summary>
    [Stored] private SceneObject _notificationsSocket = null!;
    /// <summary>The sign that this system cannot show reminders.</summary>
    [Stored] private SceneObject _notificationsLack = null!;
    [Stored] private Text _textNotifications = null!, _textSupport = null!, _versionLabel = null!;
    [Stored] private Image _iconNotifications = null!, _iconSupport = null!;
    [Stored] private SocialButton[] _socialButtons = [];
    [Stored] private HomeButton _buttonHome = null!;
    [Stored] private BaseUiAnimation _animationButtonHome = null!;

    private (AnimatedToggle Toggle, bool IsOn)[] Switches =>
        [(_toggleSound, SettingsDataManager.Sound), (_toggleMusic, SettingsDataManager.Music), (_toggleVibration, SettingsDataManager.Vibration)];

    protected override void OnCreate()
    {
        base.OnCreate();
        _toggleSound.ValueChanged += static isOn => SettingsDataManager.Sound = isOn;
        _toggleMusic.ValueChanged += static isOn => SettingsDataManager.Music = isOn;
        _toggleVibration.ValueChanged += static isOn => SettingsDataManager.Vibration = isOn;
        _buttonNotifications.Click += SwitchNotifications;
        _buttonSupport.Click += static () => Pellkit.OpenSupportPage("");
        _changeNameButton.Click += static () => MessageBoxManager.Open<ChangeNameMessageBox>();
        _buttonInfo.Click += static () => BasePopup.Open<PrivacyPolicyPopup>();
        _buttonHome.Click += StoryManager.ExitFromEpisode;
    }

    protected override void OnOpenStart(ViewParam? param)
    {
        foreach (var (toggle, isOn) in Switches)
            toggle.ForceSetValue(isOn);
        foreach (var button in _socialButtons)
            button.UpdateReward();
        ShowNotifications(Device.Notifications.IsSupported);
        _animationButtonHome.Hide();
        _buttonHome.SetVisible(StoryManager.IsRunning && StoryManager.IsExitAllowed);
        if (_buttonHome.Object.ActiveSelf)
            _animationButtonHome.DoShow(0).Forget();
        base.OnOpenStart(param);
        _versionLabel.Value = Version.VersionIdentifier;
        ArrangeButtonLabel(_iconSupport, _textSupport);
        ArrangeButtonLabel(_iconNotifications, _textNotifications);
    }

    protected override void OnOpenComplete()
    {
        foreach (var (toggle, isOn) in Switches)
            toggle.DoForceSetValue(isOn);
        base.OnOpenComplete();
    }

    protected override void OnCloseComplete()
    {
        foreach (var button in _socialButtons)
            button.ForgetVisit();
        base.OnCloseComplete();
    }

    // The setting is part of the save, which may go to another device, so a system without reminders does not change it.
    private void SwitchNotifications()
    {
        var isSupported = Device.Notifications.IsSupported;
        SettingsDataManager.Notifications ^= isSupported;
        ShowNotifications(isSupported);
    }

    private void ShowNotifications(bool isSupported)
    {
        _containerNotificationsIndicator.SetActive(isSupported && SettingsDataManager.Notifications);
        _notificationsSocket.SetActive(isSupported);
        _notificationsLack.SetActive(!isSupported);
    }

    /// <summary>Centres icon and label together in the button, however long the text is.</summary>
    private static void ArrangeButtonLabel(Image icon, Text label)
    {
        label.Rebuild();
        icon.SetLocalPositionX(-(Math.Min(label.TextSize.X, label.Boundary.X) + IconGap) / 2);
        label.SetLocalPositionX((icon.Size.X + IconGap) / 2);
    }
}
