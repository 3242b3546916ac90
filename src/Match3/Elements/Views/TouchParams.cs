namespace SparkVale.MatchGame;

public enum TouchType : byte { TouchByColor6, TouchBySmallStar, TouchBySuperStar, TouchByBombBonus }

/// <summary>What an element is told of something that happened next to it.</summary>
/// <param name="Id">The same for all touches of one event.</param>
/// <param name="Cell">The touched cell.</param>
public readonly record struct TouchParams(int Id, CellView Cell, TouchType Type, Color Color);
