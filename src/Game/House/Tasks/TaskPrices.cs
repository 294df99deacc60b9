namespace Lumora.House;

public interface ITaskPrice
{
    int MinPrice { get; }
    int MaxPrice { get; }
    int MinLikes { get; }
}

/// <summary>The price of a task that is done with one tap.</summary>
public sealed class SingleTaskPrice : ITaskPrice, ICurrency
{
    [Stored] private Currency _currency;
    [Stored] private int _price;
    [Stored] private int _likes;

    public Currency Currency => _currency;
    public int Price => _price;
    public int Likes => _likes;
    public int Amount => _price;
    public int MinPrice => _price;
    public int MaxPrice => _price;
    public int MinLikes => _likes;
}

/// <summary>The prices of a choice of furniture. Each list has one entry for each card.</summary>
public sealed class MultipleTaskPrice : ITaskPrice
{
    [Stored] private Currency[] _currencies = [];
    [Stored] private int[] _price = [];
    [Stored] private int[] _likes = [];
    [Stored] private bool[] _isAd = [];

    public Currency[] Currencies => _currencies;
    public int[] Price => _price;
    public int[] Likes => _likes;
    public bool[] IsAd => _isAd;
    public int MinPrice => _price.Min();
    public int MaxPrice => _price.Max();
    public int MinLikes => _likes.Min();
}
