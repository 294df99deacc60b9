using Lumora.Merge;
using Lumora.Shop;

namespace Lumora;

/// <summary>The buttons of the current board's offers, of which one is visible at a time. They stand in the order in which their pictures have
/// loaded.</summary>
public sealed partial class TopBarOfferList : Component
{
    /// <summary>Holds the offers and the piggy bank. At x = 0 the offers are visible.</summary>
    [Stored] private Transform _container = null!;
    [Stored] private HorizontalSnappedListView _offersList = null!;
    [Stored] private BaseUiAnimation _offersDotsAnimation = null!;
    [Stored] private OfferListPlace _place = null!;

    /// <summary>Cancelled when the present showing ends. It is null while the list is hidden.</summary>
    private CancellationTokenSource? _cancellationTokenSource;

    public IEnumerable<SpecialOfferButton> Buttons => _offersList.Items.OfType<SpecialOfferButton>();

    public void Init()
    {
        StarterPackManager.BecomeAvailable += OnBecomeAvailable;
        SpecialOffersManager.BecomeAvailable += OnBecomeAvailable;
        StarterPackManager.BecomeUnavailable += OnProductPurchased;
        SpecialOffersManager.BecomeUnavailable += OnProductPurchased;
        ListenToBank();
    }

    /// <summary>Shows the list with new buttons. Each is added when its picture has loaded, and the task does not wait for that.</summary>
    public async Task DoShow()
    {
        EndShowing();
        DropBankButton(animated: false).Forget();
        var token = (_cancellationTokenSource = CancellationTokenSource.CreateLinkedTokenSource(Alive)).Token;
        foreach (var button in Buttons.ToArray())
            Remove(button);
        _place.MoveTo(isOverBoard: BasePage.TopPage is MergePage);
        _container.SetLocalPositionX(0);
        _offersList.Collider!.Enabled = true;

        var offers = await OfferManager.GetDownloadedOffers();
        if (token.IsCancellationRequested)
            return;
        foreach (var offer in offers.Where(static offer => offer.IsForCurrentBoard))
            LoadButton(offer, token).Forget();
    }

    public async Task DoHide()
    {
        EndShowing();
        // A button that is being removed already leaves the list by itself when this hiding replaces its own.
        await Task.WhenAll([.. Buttons.ToArray().Select(static button => button.DoHide()), _offersDotsAnimation.DoHide(0), DropBankButton(animated: true)]);
        if (this != null && _cancellationTokenSource is null)
            _offersList.Object.SetActive(false);
    }

    public void Hide()
    {
        EndShowing();
        DropBankButton(animated: false).Forget();
        foreach (var button in Buttons.ToArray())
            button.Hide();
        _offersDotsAnimation.Hide();
        _offersList.Object.SetActive(false);
    }

    public void UpdateContainerPosition(Vector3 newPos)
    {
        _container.LocalPosition = newPos;
        _offersList.UpdateCurrentItemMaskParams();
    }

    protected override void OnDestroy()
    {
        StarterPackManager.BecomeAvailable -= OnBecomeAvailable;
        SpecialOffersManager.BecomeAvailable -= OnBecomeAvailable;
        StarterPackManager.BecomeUnavailable -= OnProductPurchased;
        SpecialOffersManager.BecomeUnavailable -= OnProductPurchased;
        StopListeningToBank();
    }

    private void EndShowing()
    {
        var ending = _cancellationTokenSource;
        _cancellationTokenSource = null;
        _offersList.Collider!.Enabled = false;
        ending?.Cancel();
        ending?.Dispose();
    }

    private SpecialOfferButton? ButtonOf(OfferProduct offer) => Buttons.FirstOrDefault(button => button.Product == offer);

    private async Task LoadButton(OfferProduct product, CancellationToken token)
    {
        // A special offer raises its event before it is listed among the available ones.
        await Wait.NextFrame(token);
        SceneObject badge;
        try
        {
            badge = await SpecialOffersConfig.GetBadge(product.CoverId, token);
        }
        catch (ArgumentException)
        {
            return;
        }
        if (ButtonOf(product) != null || !OfferManager.AvailableOffers.Contains(product))
            return;

        _offersList.Object.SetActive(true);
        var button = badge.Copy().Get<SpecialOfferButton>()!;
        button.SetData(product);
        button.Hide();
        _offersList.Add(button);
        button.Transform.SetLocalPositionZ(0);
        button.SetTicket(_place.IsTicket);
        _offersList.Init(0);
        await Task.WhenAll(button.DoShow(), _offersDotsAnimation.DoShow(0));
    }

    private void OnBecomeAvailable(OfferProduct product)
    {
        if (_cancellationTokenSource is { } showing && BasePage.TopPage is MainPage or MergePage && product.IsForCurrentBoard)
            LoadButton(product, showing.Token).Forget();
    }

    /// <summary>Removes the button of an offer that was bought or has expired.</summary>
    private async void OnProductPurchased(OfferProduct product)
    {
        if (ButtonOf(product) is not { } button)
            return;
        button.OnReleased();
        await button.DoHide();
        if (button != null)
            Remove(button);
    }

    private void Remove(SpecialOfferButton button)
    {
        _offersList.Remove(button, release: false);
        button.Object.Destroy();
        if (_offersList.Count == 0)
            _offersList.Object.SetActive(false);
    }
}
