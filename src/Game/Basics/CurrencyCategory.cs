namespace Lumora;

/// <summary>The kinds of currency in the publisher's reports: gems are hard, bucks are soft.</summary>
public enum CurrencyCategory { None = 0, Hard = 1, Soft = 2 }
