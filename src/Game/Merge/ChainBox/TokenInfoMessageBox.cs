using static Lumora.Merge.TokenInfoMessageBoxItem;

namespace Lumora.Merge;

/// <summary>Shows all levels of one chain, and below them what the requested token produces, where it comes from, or what it does.</summary>
public sealed class TokenInfoMessageBox : MessageBox<TokenInfoMessageBox.TokenInfoMessageBoxParam>
{
    public sealed class TokenInfoMessageBoxParam : ViewParam
    {
        public TokenType Type { get; init; }
        public int Level { get; init; }
    }

    private const int Columns = 4;
    private const float ItemsSpace = 3.24f;
    /// <summary>The height of the chain's message box with two rows of tokens and no footer, in units of the world.</summary>
    private const float PlainHeight = 9.4f;
    private const float RegularFooterHeight = 5.64f, RibbonHeight = 1.67f, DescriptionMargin = 1.095f, DescriptionGap = 0.15f;
    /// <summary>How far the footer stands above the lower edge of the box, in units of the world.</summary>
    private const float FooterFloor = 1.2f;
    /// <summary>The height that the title ribbon and the top bar need above the box, and as much below it, in units of the world.</summary>
    private const float ScreenMargin = 5.4f;
    /// <summary>The highest level at which a token of a generator's chain is still only a piece of the generator.</summary>
    private const int HighestPieceLevel = 3;

    [Stored] private Transform _window = null!;
    [Stored] private Image _imageBackground = null!;
    /// <summary>The container of the box's header, which is placed at the upper edge of the box.</summary>
    [Stored] private Transform _containerHeader = null!;
    /// <summary>The container of the box's footer. Its position is the footer's lower edge.</summary>
    [Stored] private Transform _containerFooter = null!;
    [Stored] private Text _tokenInfoLabel = null!;
    [Stored] private Transform _itemsContainer = null!;
    [Stored] private SceneObject _footer = null!;
    [Stored] private Transform _containerGeneratedItems = null!;
    [Stored] private Image _descriptionImage = null!;
    [Stored] private Text _descriptionText = null!;

    private readonly List<TokenInfoMessageBoxItem> _list = [];
    private readonly List<Task> _tasks = [];
    private ParentGeneratesBlock? _parentGeneratesBlock;

    protected override bool BlurPopup => true;

    private static MergeDataManager Board => GameService.CurrentGameContainer.MergeDataManager;

    public static void Show(TokenType type, int level) => MessageBoxManager.Open<TokenInfoMessageBox>(new TokenInfoMessageBoxParam { Type = type, Level = level });

    /// <summary>Updates the sale tags after the shop's sale has changed.</summary>
    public void UpdateItemsSaleState() => _list.ForEach(static cell => cell.UpdateSaleItems());

    protected override void OnOpenStart(ViewParam? viewParam)
    {
        base.OnOpenStart(viewParam);
        _tokenInfoLabel.Value = TokenHelper.CategoryName(ViewParam.Type);
        SetupTokenIcons();
        var rows = (_list.Count + Columns - 1) / Columns;

        _footer.SetActive(false);
        _descriptionImage.Object.SetActive(false);
        ResizePopup(Math.Max(rows, 1), TokensConfig.GetConfig(ViewParam.Type, ViewParam.Level) switch
        {
            IProducerConfig producer => SetupGeneratorFooter(producer),
            TokenConfig { Parent: { } parent } => SetupRegularFooter(parent),
            { } config when config.Description() is { Length: > 0 } description => SetupDescriptionFooter(description),
            _ => 0,
        });
    }

    protected override async Task DoShow()
    {
        Task[] pictures = [.. _tasks];
        _tasks.Clear();
        await Task.WhenAll(pictures);
        await base.DoShow();
    }

    protected override void OnCloseStart()
    {
        base.OnCloseStart();
        TooltipManager.DoHide();
    }

    protected override void OnCloseComplete()
    {
        _list.ForEach(MergePool.Release);
        _list.Clear();
        MergePool.Release(_parentGeneratesBlock);
        _parentGeneratesBlock = null;
        base.OnCloseComplete();
    }

    private void SetupTokenIcons()
    {
        var (type, maxLevel) = (ViewParam.Type, TokensConfig.GetMaxLevel(ViewParam.Type));
        for (var level = 1; level <= maxLevel; level++)
            AddCell(ChainCell(type, level, isAsked: level == ViewParam.Level, hasArrow: level % Columns != 0 && level < maxLevel), _itemsContainer, isClickable: false);
        if (TokenHelper.GetPiecesResult(type) is var result and not TokenType.Empty)
            AddCell(ChainCell(result, 1, isAsked: false, hasArrow: false), _itemsContainer, isClickable: Board.IsTokenViewed(result, 1));

        foreach (var (row, cells) in _list.Chunk(Columns).Index())
            foreach (var (column, cell) in cells.Index())
                cell.LocalPosition2D = new Vector2(column - (cells.Length - 1) / 2f, -row) * ItemsSpace;

        static InfoItemParam ChainCell(TokenType type, int level, bool isAsked, bool hasArrow) => new()
        {
            TokenType = type,
            Level = level,
            NeedBack = true,
            ShowSaleTag = true,
            NeedSelection = isAsked,
            NeedHighlight = isAsked,
            NeedTip = hasArrow,
            LoadIcon = Board.IsTokenViewed(type, level),
            NeedQuestion = !Board.IsTokenViewed(type, level),
        };
    }

    private void AddCell(InfoItemParam param, Transform parent, bool isClickable)
    {
        var cell = MergePool.Get<TokenInfoMessageBoxItem>(PoolKey)!;
        _list.Add(cell);
        cell.Object.SetupToParent(parent.Object);
        if (isClickable)
            cell.Click += OnItemClick;
        _tasks.Add(cell.Show(param, 1));
    }

    // Each of these methods fills one kind of footer and returns the height that it takes.
    private float SetupGeneratorFooter(IProducerConfig config)
    {
        var next = (TokensConfig.GetConfig(ViewParam.Type, ViewParam.Level + 1) as IProducerConfig)?.ChildItems ?? [];
        var yields = config.ChildItems.Concat(next).Select(static child => child.Item).DistinctBy(static token => (token.Type, token.Level));
        var block = _parentGeneratesBlock = MergePool.Get<ParentGeneratesBlock>("ParentGeneratesBlock")!;
        block.Object.SetupToParent(_containerFooter.Object);
        _tasks.Add(block.Init(config, yields, OnItemClick));
        block.Transform.SetLocalPositionY(block.Height);
        return block.Height + RibbonHeight;
    }

    private float SetupRegularFooter(BaseTokenData parent)
    {
        _footer.SetActive(true);
        var level = Board.GetMaxUnlockedLevel(parent.Type) is var highest and > HighestPieceLevel ? highest : parent.Level;
        AddCell(new() { TokenType = parent.Type, Level = level, LoadIcon = true }, _containerGeneratedItems, isClickable: true);
        return RegularFooterHeight;
    }

    private float SetupDescriptionFooter(string description)
    {
        _descriptionImage.Object.SetActive(true);
        _descriptionText.Value = description;
        var height = _descriptionText.TextSize.Y + DescriptionMargin;
        _descriptionImage.Size = _descriptionImage.Size with { Y = height };
        _descriptionImage.Transform.SetLocalPositionY(height / 2);
        return height + DescriptionGap;
    }

    private void ResizePopup(int rows, float footerHeight)
    {
        var height = PlainHeight + (rows - 2) * ItemsSpace + footerHeight;
        _imageBackground.Size = _imageBackground.Size with { Y = height };
        _imageBackground.Get<BoxCollider2D>()!.Size = _imageBackground.Size;
        _containerHeader.SetLocalPositionY(height / 2);
        _containerFooter.SetLocalPositionY(FooterFloor - height / 2);
        _window.SetLocalScaleXY(Math.Clamp((UiCamera!.SafeAreaRect.Height - ScreenMargin) / height, 0.1f, 1));
    }

    private void OnItemClick(InfoItemParam param)
    {
        if (ViewState != ViewState.Opened)
            return;
        ViewParam.Closed += () => Show(param.TokenType, param.Level);
        ViewParam.DenyChangeTopBarOnClose();
        Close();
    }
}
