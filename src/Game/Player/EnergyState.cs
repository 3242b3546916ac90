using SparkVale.Engine;
using SparkVale.Foundation;

namespace SparkVale.Game.Player;

/// <summary>
/// The player's lives. While some are missing they come back one by one, also while the game is closed. For a time lives may be
/// unlimited: then there are always as many as there can be, and nothing takes one.
/// </summary>
public sealed class EnergyState
{
    const int Most = GameConfig.MaxLifeCount, RestoreTime = GameConfig.LifeRestoreTime;

    /// <summary>Seconds between two notes of how much unlimited time is over: a killed game makes no last one.</summary>
    const int NoteEvery = 60;

    readonly Prefs.Data prefs;
    readonly GameTime time;

    /// <summary>Seconds since the last life came back, and since the unlimited time began.</summary>
    double waited, used;

    public EnergyState(Prefs.Data prefs, GameTime time)
    {
        (this.prefs, this.time) = (prefs, time);
        LoadLives();
        if (IsEnergyInfinity) LoadUnlimited();
        else if (prefs["infinity_timer"] is not 0) SetUnlimited(false, 0);
    }

    public bool IsEnergyInfinity => prefs.Get("is_infinity_energy", false);
    public bool IsEnergyFull => GetCurrentEnergy() == Most;
    public int ToMaxEnergyLeft => Most - GetCurrentEnergy();

    /// <summary>Seconds.</summary>
    public int TimeLeftForFullEnergy => IsEnergyFull ? 0 : RestoreTime * ToMaxEnergyLeft - (int)Math.Round(waited);

    /// <summary>What is left of the unlimited time, as the player reads it.</summary>
    public string InfinitySecond => Misc.Countdown(TimeLeftToZero());

    int Lives => Math.Clamp(prefs.Get("energy", Most), 0, Most);
    int UnlimitedTime => prefs.Get("infinity_timer", 0);
    float NotedUsed => prefs.Get("TimeEnd", 0f) is var noted and > 0 ? noted : 0;

    public int GetCurrentEnergy() => IsEnergyInfinity ? Most : Lives;
    public int LoadEnergyParamsForM3() => GetCurrentEnergy();
    public bool IsEnergyOver() => GetCurrentEnergy() == 0;

    /// <summary>Seconds to the next life, or to the end of the unlimited time.</summary>
    public int TimeLeftToZero() => IsEnergyInfinity ? UnlimitedTime - (int)Math.Round(used) : RestoreTime - (int)Math.Round(waited);

    /// <summary>Sets the number of lives. While they are unlimited only 0 counts, and ends that time.</summary>
    /// <param name="forceDropTimer">Notes that the next life has been on its way only since now, as when the first one of all is lost.</param>
    public void ChangeEnergy(int targetValue, bool forceDropTimer)
    {
        if (!IsEnergyInfinity) SetLives(targetValue, forceDropTimer);
        else if (targetValue == 0) OffEnergyInfinity();
    }

    /// <summary>Fills up all lives and makes them unlimited, or for so many seconds longer.</summary>
    public void OnEnergyInfinity(int infinityCount)
    {
        SetLives(Most, forceDropTimer: false);
        if (!IsEnergyInfinity) used = 0;
        // As if the whole time had been given at its beginning, so that a restart changes nothing.
        StampUnlimited();
        SetUnlimited(true, (int)Math.Min((long)UnlimitedTime + infinityCount, int.MaxValue));
    }

    public void OffEnergyInfinity()
    {
        if (!IsEnergyInfinity) return;
        used = 0;
        SetUnlimited(false, 0);
    }

    /// <summary>Before the game stops: prepares for a start with a device clock that has been put back.</summary>
    public void SaveTimer()
    {
        NoteUsed();
        // The next start counts by the device's clock, as it is now.
        if (Lives < Most && time.AheadOfDevice > 0) prefs.Set("life_energy_time", time.RealTime - time.AheadOfDevice - waited);
    }

    /// <summary>Each frame.</summary>
    public void DoUpdate(double seconds)
    {
        if (IsEnergyInfinity)
        {
            used += seconds;
            if (used > UnlimitedTime) OffEnergyInfinity();
            else if (used > NotedUsed + NoteEvery) NoteUsed();
            return;
        }
        if (Lives == Most)
        {
            waited = 0;
            return;
        }
        waited += seconds;
        if (waited > RestoreTime) RestoreAfter(waited);
    }

    void RestoreAfter(double seconds) => Restore((int)Math.Min(seconds / RestoreTime, Most), seconds % RestoreTime);

    /// <param name="remainder">Seconds that count towards the next life. The stamp keeps them, so that a restart costs no waiting.</param>
    void Restore(int count, double remainder)
    {
        SetLives(Lives + count, forceDropTimer: false);
        waited = remainder;
        prefs.Set("life_energy_time", time.RealTime - waited);
    }

    void SetLives(int count, bool forceDropTimer)
    {
        int before = Lives;
        count = Math.Clamp(count, 0, Most);
        if (count == before) return;
        if (before == Most) waited = 0;
        prefs.Set("energy", count);
        if (forceDropTimer || before == Most) prefs.Set("life_energy_time", time.RealTime);
    }

    void SetUnlimited(bool isOn, int seconds)
    {
        prefs.Set("is_infinity_energy", isOn);
        prefs.Set("infinity_timer", seconds);
    }

    /// <summary>Counts the time that the game was closed.</summary>
    void LoadLives()
    {
        if (Lives == Most) return;
        double elapsed = Since("life_energy_time");
        // A stamp in the future was made by a clock that has been put back since: the waiting begins now.
        if (elapsed < 0) Restore(0, 0);
        else if (elapsed >= RestoreTime) RestoreAfter(elapsed);
        else waited = elapsed;
    }

    /// <summary>What was noted as over stays over, whatever the device's clock says.</summary>
    void LoadUnlimited()
    {
        double elapsed = Since("infinity_energy_time");
        used = Math.Max(elapsed, NotedUsed);
        if (used > UnlimitedTime) OffEnergyInfinity();
        else if (used > elapsed) StampUnlimited();
    }

    void StampUnlimited()
    {
        prefs.Set("infinity_energy_time", time.RealTime - used);
        NoteUsed();
    }

    void NoteUsed()
    {
        if (NotedUsed != (float)used) prefs.Set("TimeEnd", (float)used);
    }

    double Since(string key) => prefs.Get(key, 0.0) is var then && double.IsFinite(then) ? time.RealTime - then : time.RealTime;
}
