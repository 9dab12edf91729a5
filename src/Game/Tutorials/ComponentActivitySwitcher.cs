using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Nodes;
using HoardQuest.Game.Player;

namespace HoardQuest.Game.Tutorials;

/// <summary>Keeps what lies in it off the screen until the player has met it in the tutorial and his village is large enough.</summary>
public sealed class ComponentActivitySwitcher : Node
{
    private readonly IReadOnlyList<string> _tutorialPageKeys;
    private readonly int _necessaryVillageLevel;
    [Inject] private readonly ITutorialManager _tutorialManager = null!;
    [Inject] private readonly Lazy<IVillageModel> _villageModel = null!;

    /// <param name="tutorialPageKeys">The pages that he must be done with.</param>
    /// <param name="necessaryVillageLevel">The village's level; 0 for any.</param>
    public ComponentActivitySwitcher(IReadOnlyList<string> tutorialPageKeys, int necessaryVillageLevel = 0)
    {
        (_tutorialPageKeys, _necessaryVillageLevel) = (tutorialPageKeys, necessaryVillageLevel);
        Anchor = Anchor.Stretch;
    }

    // It starts a frame after it came, and must not flash up meanwhile.
    protected override void Created() => Visible = false;

    protected override void Started()
    {
        Visible = true;
        Enabled = IsDue();
        if (Enabled)
        {
            return;
        }

        _tutorialManager.TutorialIsActiveChangeEvent += OnTutorialChanged;
        if (_necessaryVillageLevel > 0)
        {
            _villageModel.Value.OnLevelUpdateEvent += OnVillageLevelChanged;
        }
    }

    protected override void Destroyed() => StopWaiting();

    private bool IsDue() =>
        _tutorialPageKeys.All(_tutorialManager.IsPageFinished)
        && (_necessaryVillageLevel <= 0 || _villageModel.Value.Level >= _necessaryVillageLevel);

    private void OnTutorialChanged(ITutorialManager manager, bool tutorialIsActive)
    {
        if (!tutorialIsActive)
        {
            ShowIfDue();
        }
    }

    private void OnVillageLevelChanged(int level) => ShowIfDue();

    private void ShowIfDue()
    {
        if (!IsDue())
        {
            return;
        }

        StopWaiting();
        Enabled = true;
    }

    private void StopWaiting()
    {
        _tutorialManager.TutorialIsActiveChangeEvent -= OnTutorialChanged;
        if (_villageModel.IsValueCreated)
        {
            _villageModel.Value.OnLevelUpdateEvent -= OnVillageLevelChanged;
        }
    }
}
