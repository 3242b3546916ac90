using SparkVale.Engine;
using static SparkVale.Game.Player.RewardBase;

namespace SparkVale.Game.Ui;

/// <summary>How an amount is written: as a count, or as a duration of so many seconds.</summary>
public enum TypeAmount { OneValue, LocalizeAmount }

/// <summary>A reward's icon around its node's origin, with the amount below it. Add it to a node, then set what it shows.</summary>
public class RewardParams : Component
{
    const float IconSize = 1.16f, AmountLine = 62, AmountSize = 27, AmountRoom = 160;

    /// <summary>On parchment an amount is no smaller than this on the canvas, however small the icon.</summary>
    const float LeastSize = 18;

    Sprite? icon;
    Label? amount;

    /// <summary>It hangs over the dark scene, and not on parchment.</summary>
    public bool IsInTheDark { get; init; }

    public Label Amount => amount ??= IsInTheDark ? Node.Edged(Words.Plain(""), 0, AmountLine, AmountSize, AmountRoom, Kit.Plum) : OnParchment();

    public Sprite GetIcon() => icon ??= Node.Put("", 0, 0, IconSize);

    Label OnParchment()
    {
        var label = Node.Ink(Words.Plain(""), 0, AmountLine, Math.Max(AmountSize, LeastSize / Node.Scale.X), AmountRoom);
        label.Weight = Weight.Black;
        return label;
    }

    public virtual void SetParam(StoreReward kind, TypeAmount type, int quantity, bool hideAmount = false)
    {
        GetIcon().Picture = kind switch
        {
            StoreReward.heart_infinite => "heart_inf",
            StoreReward.Presige => "prestige_icon",
            _ => Award.IconOf(kind),
        };
        if (Hide(hideAmount)) return;
        Show(type == TypeAmount.LocalizeAmount ? Duration(quantity) : kind <= StoreReward.Bonus_sladge ? Times(quantity) : Terms.Number(quantity));
    }

    /// <summary>A single thing shows no count.</summary>
    /// <param name="icon">Its name among the pictures of prizes, as configurations give it.</param>
    public virtual void SetParam(string icon, string quantity, TypeAmount type, bool hideAmount = false)
    {
        if (Hide(hideAmount)) return;
        GetIcon().Picture = $"Prizes/{icon}";
        Show(type == TypeAmount.LocalizeAmount && int.TryParse(quantity, out int seconds) ? Duration(seconds) : quantity == "1" ? "" : quantity);
    }

    /// <summary>Leaves only the icon, if asked to, and says whether it has.</summary>
    public virtual bool Hide(bool hideAmount)
    {
        if (hideAmount) Amount.Node.FadeTo(0);
        return hideAmount;
    }

    void Show(string text) => (Amount.Node.Alpha, Amount.Text) = (1, text);

    /// <summary>How many there are of a thing, wherever that is written beside its picture.</summary>
    public static string Times(int count) => $"×{count}";

    public static string Duration(int seconds) => string.Concat(Misc.LeftTimeToStringList(seconds).Select((part, i) => i == 0 ? part : part + " "));
}
