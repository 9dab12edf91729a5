using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Nodes;
using HoardQuest.Game.Player;

namespace HoardQuest.Game.Tutorials;

/// <summary>Hides its children until the player has finished some pages of the tutorial and the village has reached a level.</summary>
public sealed class ComponentActivitySwitcher : Node
{
    private readonly IReadOnlyList<string> _tutorialPageKeys;
    private readonly int _necessaryVillageLevel;
    [Inject] private readonly ITutorialManager _tutorialManager = null!;
    [Inject] private readonly Lazy<IVillageModel> _villageModel = null!;

    /// <param name="tutorialPageKeys">The pages that the player must have finished.</param>
    /// <param name="necessaryVillageLevel">The level that the village must have reached; 0 for any.</param>
    public ComponentActivitySwitcher(IReadOnlyList<string> tutorialPageKeys, int necessaryVillageLevel = 0)
    {
        (_tutorialPageKeys, _necessaryVillageLevel) = (tutorialPageKeys, necessaryVillageLevel);
        Anchor = Anchor.Stretch;
    }

    // Started follows a frame later, and the content must not flash up until then.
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
