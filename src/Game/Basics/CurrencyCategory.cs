namespace Lumora;

/// <summary>As the publisher's reports count: gems are hard, bucks soft.</summary>
public enum CurrencyCategory { None = 0, Hard = 1, Soft = 2 }
