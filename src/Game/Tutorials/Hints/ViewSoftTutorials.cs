using Lumora.MiniGames;

namespace Lumora.Tutorials;

/// <summary>The hints of a page.</summary>
public abstract class BasePageSoftTutorial<T> : BaseSoftTutorial where T : BasePage
{
    protected T? Page { get; private set; }

    protected override void Subscribe()
    {
        Page = BasePage.GetPage<T>();
        base.Subscribe();
    }
}

/// <summary>The hints of a popup.</summary>
public abstract class BasePopupSoftTutorial<T> : BaseSoftTutorial where T : BasePopup
{
    protected T? Popup { get; private set; }

    protected override void Subscribe()
    {
        Popup = BasePopup.Get<T>();
        base.Subscribe();
    }
}

/// <summary>The hints of a message box.</summary>
public abstract class BaseMessageBoxSoftTutorial<T> : BaseSoftTutorial where T : BaseMessageBox
{
    protected T? MessageBox { get; private set; }

    protected override void Subscribe()
    {
        MessageBox = BaseMessageBox.Get<T>();
        base.Subscribe();
    }
}

/// <summary>The hints of a mini-game. Their delay starts when the game reports that it has begun.</summary>
public abstract class BaseMiniGameSoftTutorial<T> : BaseSoftTutorial where T : BaseMiniGame
{
    protected T? MiniGame { get; private set; }

    protected override void Subscribe()
    {
        base.Subscribe();
        BaseMiniGame.Started += OnStarted;
        // When a popup before the game has closed, the game has already begun and reports nothing.
        AutoStart = MiniGame != null && MiniGame.Object.Active;
    }

    protected override void UnSubscribe()
    {
        base.UnSubscribe();
        BaseMiniGame.Started -= OnStarted;
    }

    protected void AssignGame(BaseMiniGame miniGame)
    {
        MiniGame = miniGame as T;
        Continue();
    }

    private void OnStarted(BaseMiniGame miniGame) => AssignGame(miniGame);
}
