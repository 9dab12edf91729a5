namespace HoardQuest.Engine.Loop;

/// <summary>Takes part in every frame, each step at its place.</summary>
public interface IFrameTask
{
    void ReadInput()
    {
    }

    void FixedUpdate()
    {
    }

    void Update()
    {
    }

    void LateUpdate()
    {
    }
}
