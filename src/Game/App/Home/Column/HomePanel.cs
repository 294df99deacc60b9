namespace Lumora;

/// <summary>A column of buttons on the main page. Each button comes and goes with the offer or event that it stands for.</summary>
public abstract class HomePanel : Element
{
    /// <summary>The time between two checks whether a button should show, in seconds.</summary>
    private const double Pause = 0.25;

    [Stored] private VerticalLayout _layout = null!;

    private CancellationTokenSource _filling = new();

    public IReadOnlyList<Element> Buttons => _layout.Elements;
    protected VerticalLayout Layout => _layout;

    public virtual void Initialization()
    {
        DeInitialization();
        _filling = new();
    }

    /// <summary>Stops adding and removing buttons, including those that are still loading.</summary>
    public virtual void DeInitialization() => _filling.Cancel();

    /// <summary>Shows a button for as long as <paramref name="isOn"/> is true, at the end of the column. Its template has the name of its
    /// class.</summary>
    /// <param name="isOn">Whether the button should show now.</param>
    /// <param name="bind">Fills the button, and loads what it shows.</param>
    public void Add<T>(Func<bool> isOn, Func<T, Task> bind) where T : ListElement, IHomeButton => Follow(isOn, bind).Forget();

    public void Add<T>(Func<bool> isOn, Action<T> bind) where T : ListElement, IHomeButton => Add<T>(isOn, button =>
    {
        bind(button);
        return Task.CompletedTask;
    });

    protected override void OnDestroy() => DeInitialization();

    private async Task Follow<T>(Func<bool> isOn, Func<T, Task> bind) where T : ListElement, IHomeButton
    {
        var whileShown = _filling.Token;
        while (true)
        {
            while (!isOn())
                await Wait.Seconds(Pause, whileShown);
            if (await AddressableRecycler.Get<T>(typeof(T).Name) is not { } button)
                return;
            try
            {
                await bind(button);
                whileShown.ThrowIfCancellationRequested();
                if (!isOn())
                    continue;
                _layout.Add(button);
                button.Hide();
                button.DoShow().Forget();
                while (isOn())
                    await Wait.Seconds(Pause, whileShown);
                await button.DoHide().WaitAsync(whileShown);
            }
            finally
            {
                if (button != null)
                    _layout.Remove(button, release: true);
            }
        }
    }
}
