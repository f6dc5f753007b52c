/*
 * An empty class that adds no state or behaviour.
 */
namespace lumet.tarn.ai.agent;

public class Goal;
